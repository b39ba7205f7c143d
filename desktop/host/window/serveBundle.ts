import { statSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { extname, join } from 'node:path';
import { bundleFile } from '#core/lib/bundleFile.ts';
import type { Platform } from '../platform.ts';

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

/** Lets pages of the scheme `app` do what those of the web may. To be called before the platform is ready. */
export function allowBundle({ protocol }: Platform): void {
  protocol.registerSchemesAsPrivileged([
    { scheme: 'app', privileges: { standard: true, secure: true, supportFetchAPI: true, stream: true } },
  ]);
}

/** Answers requests of the scheme `app` with the files of the web client in `folder`. */
export function serveBundle({ protocol }: Platform, folder: string): void {
  const isFile = (path: string) => statSync(join(folder, path), { throwIfNoEntry: false })?.isFile() ?? false;
  protocol.handle('app', async ({ url }) => {
    const file = bundleFile(new URL(url).pathname, isFile);
    if (!file) return new Response('Not found', { status: 404 });
    const type = TYPES[extname(file)] ?? 'application/octet-stream';
    return new Response(new Uint8Array(await readFile(join(folder, file))), { headers: { 'content-type': type } });
  });
}
