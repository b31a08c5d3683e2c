// Types only: the library comes with whoever brings a schema, and stays out of the games' downloads.
import type { Message, Root } from 'protobufjs';
import type { Fields } from '#framework/core/helpers/record';
import { program } from '#framework/core/program';

/** Encodes and decodes Protocol Buffers messages by the name of their type. */
export class ProtoCodec {
  private _root: Root | null = null;

  static get instance(): ProtoCodec {
    return program.getInstance(ProtoCodec);
  }

  get root(): Root {
    if (!this._root) throw new Error('ProtoCodec not initialized');
    return this._root;
  }

  init(root: Root): void {
    this._root = root;
  }

  encode(typeName: string, fields: Fields): Uint8Array {
    const type = this.root.lookupType(typeName);
    return type.encode(type.create(fields)).finish();
  }

  decode(typeName: string, bytes: Uint8Array): Message {
    return this.root.lookupType(typeName).decode(bytes);
  }

  /** The first problem of the record; null if it is a valid message. */
  verify(typeName: string, fields: Fields): string | null {
    return this.root.lookupType(typeName).verify(fields);
  }
}
