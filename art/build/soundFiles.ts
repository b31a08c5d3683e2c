import { Mp3Encoder } from '@breezystack/lamejs';
import type { Samples } from '#art/recipes';
import { RATE } from '#art/sound';

/** An MP3 file's bits in a second, in thousands. Enough for one channel up to 8 kHz. */
export const MP3_KILOBITS = 32;

/** The samples as an MP3 file of one channel. It begins and ends with a few hundredths of a second of silence. */
export function mp3(samples: Samples): Buffer {
  const encoder = new Mp3Encoder(1, RATE, MP3_KILOBITS);
  return Buffer.concat([encoder.encodeBuffer(wholeNumbers(samples)), encoder.flush()].map(bytesOf));
}

const bytesOf = ({ buffer, byteOffset, length }: Uint8Array) => Buffer.from(buffer, byteOffset, length);
const wholeNumbers = (samples: Samples) => Int16Array.from(samples, (value) => Math.round(value * 32767));

/** The samples as a WAV file: one channel of 16 bits. */
export function wav(samples: Samples): Buffer {
  const file = Buffer.alloc(44 + samples.length * 2);
  file.write('RIFF', 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((value, i) => {
    file.writeInt16LE(Math.round(value * 32767), 44 + i * 2);
  });
  return file;
}
