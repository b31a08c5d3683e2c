import { asRecord, type Fields, firstOf, isRecord, textOf } from '#framework/core/helpers/record';

/** A chat message on the wire. Most of its fields may stand in the message or in the envelope around it. */
export class ChatRecord {
  /** The envelope itself where it wraps nothing, as in a page of history. */
  readonly message: Fields;

  constructor(readonly envelope: Fields) {
    this.message = [envelope.chatMsg, envelope.chat_msg].find(isRecord) ?? envelope;
  }

  get metaType(): string {
    return this.text('meta_type').toLowerCase() || 'text';
  }

  get meta(): Fields {
    return asRecord(this.field('meta'));
  }

  get member(): Fields {
    return asRecord(this.field('member'));
  }

  /** The message's field, else the envelope's. */
  field(name: string): unknown {
    return this.message[name] ?? this.envelope[name];
  }

  text(name: string): string {
    return textOf(this.message, name) || textOf(this.envelope, name);
  }

  /** A field of the message's `extra`, else of the envelope's. */
  extra(...names: string[]): unknown {
    return firstOf(this.message.extra, ...names) ?? firstOf(this.envelope.extra, ...names);
  }

  fieldOrExtra(name: string): unknown {
    return this.field(name) ?? this.extra(name);
  }
}
