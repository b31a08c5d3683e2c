const BOUNDARY = 'gfmformdata';
const DELIMITER = `--${BOUNDARY}`;

/** A multipart form as the servers know it: a fixed boundary, and a further line break before its end. */
export class GFMFormData {
  static readonly contentType = `multipart/form-data; boundary=${BOUNDARY};charset=utf-8`;
  private _text = '';

  append(name: string, value: unknown, fileName?: string): void {
    const file = fileName === undefined ? '' : `; filename="${fileName}"`;
    this._text += `${DELIMITER}\r\nContent-Disposition: form-data; name="${name}"${file}\r\n\r\n${value}\r\n`;
  }

  /** The finished body. */
  get arrayBuffer(): ArrayBuffer {
    return new TextEncoder().encode(`${this._text}\r\n${DELIMITER}--`).buffer;
  }
}
