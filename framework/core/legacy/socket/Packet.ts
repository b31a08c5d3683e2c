import type { Message } from 'protobufjs';
import { asRecord } from '#framework/core/helpers/record';
import { ProtoCodec } from './ProtoCodec';

/**
 * The wrapper of every message on the socket. Its field numbers and the enumeration `MsgNo` belong to the server's
 * schema, which `ProtoCodec` must have been given with its field names unchanged (`keepCase`).
 */
export interface Packet {
  msg_no: number;
  data: Uint8Array;
  unix_milli: number;
}

/** The name of a message number; the number itself if the schema lacks it. */
export function msgName(msgNo: number): string {
  return ProtoCodec.instance.root.lookupEnum('MsgNo').valuesById[msgNo] ?? String(msgNo);
}

export function encodePacket(message: Message, msgNo: number): Uint8Array<ArrayBuffer> {
  const data = message.$type.encode(message).finish();
  const packet = { msg_no: msgNo, data, unix_milli: Date.now() } satisfies Packet;
  return new Uint8Array(ProtoCodec.instance.encode('Packet', packet));
}

/** Throws for a frame that is no packet. */
export function decodePacket(frame: unknown): Packet {
  if (!(frame instanceof ArrayBuffer)) throw new Error('The frame is not binary');
  const { msg_no, data, unix_milli } = asRecord(ProtoCodec.instance.decode('Packet', new Uint8Array(frame)));
  return {
    msg_no: Number(msg_no),
    data: data instanceof Uint8Array ? data : new Uint8Array(),
    unix_milli: Number(unix_milli),
  };
}
