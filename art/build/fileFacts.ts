/** Width and height of a png, jpg or webp file, read from its header. `name` is for the complaint about any other. */
export function pictureSize(file: Buffer, name = 'This'): { width: number; height: number } {
  if (file.toString('latin1', 1, 4) === 'PNG')
    return { width: file.readUInt32BE(16), height: file.readUInt32BE(20) };
  if (file.toString('latin1', 8, 12) === 'WEBP') return webpSize(file);
  for (let at = 2; at + 9 < file.length && file[at] === 0xff; at += 2 + file.readUInt16BE(at + 2)) {
    const marker = file[at + 1]!;
    // The frame headers, without the three markers among them that mean something else.
    if (marker >= 0xc0 && marker <= 0xcf && ![0xc4, 0xc8, 0xcc].includes(marker))
      return { width: file.readUInt16BE(at + 7), height: file.readUInt16BE(at + 5) };
  }
  throw new Error(`${name} is neither a png, jpg nor webp picture`);
}

function webpSize(file: Buffer): { width: number; height: number } {
  switch (file.toString('latin1', 12, 16)) {
    case 'VP8X':
      return { width: 1 + file.readUIntLE(24, 3), height: 1 + file.readUIntLE(27, 3) };
    case 'VP8L': {
      const bits = file.readUInt32LE(21);
      return { width: 1 + (bits & 0x3fff), height: 1 + ((bits >>> 14) & 0x3fff) };
    }
    default:
      return { width: file.readUInt16LE(26) & 0x3fff, height: file.readUInt16LE(28) & 0x3fff };
  }
}

/** How long a wav, ogg or mp3 file plays; for an mp3 of changing bit rate, about how long. */
export function soundSeconds(file: Buffer, name = 'This'): number {
  const kind = file.toString('latin1', 0, 4);
  if (kind === 'RIFF') return file.readUInt32LE(file.indexOf('data') + 4) / file.readUInt32LE(28);
  if (kind === 'OggS') {
    const samples = Number(file.readBigUInt64LE(file.lastIndexOf('OggS') + 6));
    const vorbis = file.indexOf('\x01vorbis', 0, 'latin1');
    return samples / (vorbis < 0 ? 48000 : file.readUInt32LE(vorbis + 12));
  }
  return mp3Seconds(file, name);
}

const MP3_KILOBITS = {
  mpeg1: [0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320, 0],
  mpeg2: [0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160, 0],
};

function mp3Seconds(file: Buffer, name: string): number {
  let start = 0;
  // A tag with title and cover may come first; its size has seven bits to a byte.
  if (file.toString('latin1', 0, 3) === 'ID3')
    start = 10 + file.subarray(6, 10).reduce((size, byte) => size * 128 + byte, 0);
  const isFrame = () => file[start] === 0xff && file[start + 1]! >= 0xe0;
  while (start < file.length - 4 && !isFrame()) start++;
  const mpeg1 = (file[start + 1]! & 0x18) === 0x18;
  const kilobits = isFrame() && MP3_KILOBITS[mpeg1 ? 'mpeg1' : 'mpeg2'][file[start + 2]! >> 4];
  if (!kilobits) throw new Error(`${name} is neither a wav, ogg nor mp3 sound`);
  return ((file.length - start) * 8) / (kilobits * 1000);
}
