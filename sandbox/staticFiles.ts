import { existsSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { bundleFile } from '#core/lib/bundleFile.ts';

const TYPES: Readonly<Record<string, string>> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.js': 'text/javascript',
  '.pdf': 'application/pdf',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.woff2': 'font/woff2',
};

/** What people have stored: the demo company's pictures and documents. */
const STORED = 'sandbox/files';

/** A file of the built web client; the page itself for every address of the application. */
export async function clientFile(bundle: string | undefined, path: string): Promise<Response> {
  const file = bundle && bundleFile(path, (name) => extname(name) !== '' && existsSync(join(bundle, name)));
  if (!file) return notFound();
  return send(join(bundle, file), {
    'cache-control': file.startsWith('assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
    'content-security-policy': "frame-ancestors 'self'",
  });
}

/** A stored file, by its path below "/files/". A path that leads up ends at the folder. */
export async function storedFile(path: string): Promise<Response> {
  return send(join(STORED, join('/', path)), {
    'cache-control': 'no-cache',
    // Opened by itself, a picture or page that somebody stored must not act as the application.
    'content-security-policy': "script-src 'none'",
  });
}

async function send(file: string, headers: Readonly<Record<string, string>>): Promise<Response> {
  const body = await readFile(file).catch(() => undefined);
  if (!body) return notFound();
  const type = TYPES[extname(file)] ?? 'application/octet-stream';
  return new Response(body, {
    headers: { 'content-type': type, 'x-content-type-options': 'nosniff', ...headers },
  });
}

const notFound = () => new Response('Not found', { status: 404 });
