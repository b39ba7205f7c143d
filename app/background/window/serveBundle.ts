import { statSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { bundleFile } from '#core/lib/bundleFile.ts';

const TYPES: Readonly<Record<string, string>> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.woff': 'font/woff',
  '.woff2': 'font/woff2',
};

/** Answers the page's requests with the files of the web client in `folder`. */
export function serveBundle(folder: string): (request: Request) => Promise<Response> {
  const isFile = (path: string) => statSync(join(folder, path), { throwIfNoEntry: false })?.isFile() ?? false;
  return async ({ url }) => {
    const file = bundleFile(new URL(url).pathname, isFile);
    if (!file) return new Response('Not found', { status: 404 });
    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    return new Response(new Uint8Array(await readFile(join(folder, file))), { headers: { 'content-type': type } });
  };
}
