import { existsSync, readFileSync } from 'node:fs';
import type { Image, Runtime } from '../host/platform.ts';

/** An image is the PNG that it was read from. Whoever shows it scales it. */
export interface StandInImage extends Image {
  readonly png: Buffer;
}

type Size = ReturnType<Image['getSize']>;

export const nativeImage = {
  createEmpty: () => createImage(Buffer.alloc(0)),
  createFromBuffer: (png) => createImage(png),
  createFromPath: (path) => createImage(existsSync(path) ? readFileSync(path) : Buffer.alloc(0)),
} satisfies Runtime['nativeImage'];

function createImage(png: Buffer, size: Size = sizeOf(png)): StandInImage {
  return {
    png,
    isEmpty: () => png.length === 0,
    getSize: () => size,
    resize: (wanted) => createImage(png, wanted),
    setTemplateImage() {},
  };
}

/** Of a PNG: its header is the same in all. */
function sizeOf(png: Buffer): Size {
  if (png.length === 0) return { width: 0, height: 0 };
  return { width: png.readUInt32BE(16), height: png.readUInt32BE(20) };
}
