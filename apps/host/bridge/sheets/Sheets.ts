export interface Choice {
  label: string;
  picture?: string;
  /** A few smaller words with it. */
  note?: string;
  isChosen?: boolean;
  act(): unknown;
}

/** Choices that belong together, and how they are drawn. */
export interface Group {
  look: 'buttons' | 'faces' | 'tiles' | 'photos' | 'chips';
  heading?: string;
  choices: Choice[];
}

/** One of the host's own screens, as plain data. */
export interface Sheet {
  title: string;
  face?: string;
  text?: string;
  field?: { text: string; quote?: string; send(text: string): unknown };
  groups: Group[];
  /** Hides the whole game, and only its own choices lead on. */
  isCover?: boolean;
  onClose?(): void;
}

/** The host's screen over the game, one sheet at a time. A page draws it; tests use it without one. */
export class Sheets {
  shown?: Sheet;
  /** The last thing that the host had to say, such as why the server refused. */
  lastToast = '';
  onChange: () => void = () => {};
  onToast: (text: string) => void = () => {};

  /** Shows a sheet in place of the present one; showing that one again only draws it anew. */
  show(sheet: Sheet | undefined): void {
    const before = this.shown;
    this.shown = sheet;
    if (before !== sheet) before?.onClose?.();
    this.onChange();
  }

  close(): void {
    this.show(undefined);
  }

  toast(text: string): void {
    this.lastToast = text;
    this.onToast(text);
  }

  /** An action that closes the sheet first. */
  closing(act: () => unknown): () => unknown {
    return () => {
      this.close();
      return act();
    };
  }

  get choices(): Choice[] {
    return this.shown?.groups.flatMap((group) => group.choices) ?? [];
  }

  /** Like a tap on the choice with this label. */
  async choose(label: string): Promise<void> {
    const choice = this.choices.find((choice) => choice.label === label);
    if (!choice) throw new Error(`The host shows no "${label}"`);
    await choice.act();
  }

  /** Like typing on at the end of the field, and sending. */
  async send(more = ''): Promise<void> {
    const field = this.shown?.field;
    if (!field) throw new Error('The host shows no field');
    await field.send(field.text + more);
  }
}
