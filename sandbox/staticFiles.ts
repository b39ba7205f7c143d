import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { bundleFile } from '#core/lib/bundleFile.ts';
import type { FileStore } from './fileStore.ts';

const TYPES: Readonly<Record<string, string>> = {
  '.bmp': 'image/bmp',
  '.css': 'text/css',
  '.csv': 'text/csv; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpeg': 'image/jpeg',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript',
  '.m4a': 'audio/mp4',
  '.md': 'text/markdown; charset=utf-8',
  '.mov': 'video/quicktime',
  '.mp3': 'audio/mpeg',
  '.mp4': 'video/mp4',
  '.ogg': 'audio/ogg',
  '.pdf': 'application/pdf',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.wav': 'audio/wav',
  '.webm': 'video/webm',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};

/** A file of the built web client; the page itself for every address of the application. */
export async function clientFile(bundle: string | undefined, path: string): Promise<Response> {
  const file = bundle && bundleFile(path, (name) => extname(name) !== '' && existsSync(join(bundle, name)));
  if (!file) return notFound();
  return send(typeOf(file), await readFile(join(bundle, file)).catch(() => undefined), {
    'cache-control': file.startsWith('assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
    'content-security-policy': "frame-ancestors 'self'",
  });
}

const OPENS = /^(image|video|audio)\/|^application\/pdf$|^text\/plain/;

/** A stored file, by its path below "/files/". Whatever somebody stored must not act as the application. */
export async function storedFile(files: FileStore, path: string): Promise<Response> {
  // The page's policy allows scripts and styles of its own address, which this is.
  const type = typeOf(path).replace(/^text\/(javascript|css)$/, 'text/plain; charset=utf-8');
  return send(type, await files.read(path), {
    ...(!OPENS.test(type) && { 'content-disposition': 'attachment' }),
    ...(type === 'image/svg+xml' && {
      'content-security-policy': "sandbox; default-src 'none'; img-src data:; style-src 'unsafe-inline'",
    }),
  });
}

/** The MIME type that a file's name tells. */
export function typeOf(name: string): string {
  return TYPES[extname(name).toLowerCase()] ?? 'application/octet-stream';
}

function send(
  type: string,
  body: Uint8Array<ArrayBuffer> | undefined,
  headers: Readonly<Record<string, string>>,
): Response {
  if (!body) return notFound();
  return new Response(body, {
    headers: { 'content-type': type, 'x-content-type-options': 'nosniff', ...headers },
  });
}

const notFound = () => new Response('Not found', { status: 404 });
