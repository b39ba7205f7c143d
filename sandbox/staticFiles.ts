import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { bundleFile } from '#core/lib/bundleFile.ts';
import type { FileStore } from './fileStore.ts';

const TYPES: Readonly<Record<string, string>> = {
  '.css': 'text/css',
  '.csv': 'text/csv; charset=utf-8',
  '.gif': 'image/gif',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpeg': 'image/jpeg',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript',
  '.md': 'text/markdown; charset=utf-8',
  '.mov': 'video/quicktime',
  '.mp4': 'video/mp4',
  '.pdf': 'application/pdf',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.txt': 'text/plain; charset=utf-8',
  '.webp': 'image/webp',
  '.woff2': 'font/woff2',
};

/** A file of the built web client; the page itself for every address of the application. */
export async function clientFile(bundle: string | undefined, path: string): Promise<Response> {
  const file = bundle && bundleFile(path, (name) => extname(name) !== '' && existsSync(join(bundle, name)));
  if (!file) return notFound();
  return send(file, await readFile(join(bundle, file)).catch(() => undefined), {
    'cache-control': file.startsWith('assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
    'content-security-policy': "frame-ancestors 'self'",
  });
}

/** A stored file, by its path below "/files/". */
export async function storedFile(files: FileStore, path: string): Promise<Response> {
  return send(path, await files.read(path), {
    'cache-control': 'no-cache',
    // Opened by itself, a picture or page that somebody stored must not act as the application.
    'content-security-policy': "script-src 'none'",
  });
}

/** The MIME type that a file's name tells. */
export function typeOf(name: string): string {
  return TYPES[extname(name).toLowerCase()] ?? 'application/octet-stream';
}

function send(
  name: string,
  body: Uint8Array<ArrayBuffer> | undefined,
  headers: Readonly<Record<string, string>>,
): Response {
  if (!body) return notFound();
  return new Response(body, {
    headers: { 'content-type': typeOf(name), 'x-content-type-options': 'nosniff', ...headers },
  });
}

const notFound = () => new Response('Not found', { status: 404 });
