import type { Node } from '#engine/scene/Node';
import type { TextStyle } from '#engine/text/TextStyle';

/** Something that the player types into. */
export interface TextField {
  readonly node: Node;
  readonly values: Readonly<
    TextStyle & {
      text: string;
      placeholder: string;
      placeholderColor: string;
      maxLength: number;
      multiline: boolean;
      digits: boolean;
      returnKey: 'done' | 'go' | 'next' | 'search' | 'send';
    }
  >;
  /** The field now holds this. */
  type(text: string): void;
  pressReturn(): void;
  blur(): void;
}

/** Where the platform lets a player type. */
export interface Keyboard {
  /** Whether it shows what is typed by itself, so that the field's own text must make room. */
  readonly showsText: boolean;
  /** Lets the player type into a field, until it is closed. */
  open(field: TextField): void;
  /** The field's text was changed by somebody else than the player. */
  write(text: string): void;
  /** Stays where the field is; called in each frame. */
  follow(): void;
  close(): void;
}

/** Where there is no keyboard, whoever tests the game types through the field's own methods. */
export const noKeyboard: Keyboard = { showsText: false, open() {}, write() {}, follow() {}, close() {} };
