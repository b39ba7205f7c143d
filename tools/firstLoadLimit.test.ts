/*
 * Checks the sum of the first load on a made-up bundle, whose sizes are chosen so that a file left
 * out or counted twice changes the total.
 */
import { gzipSync } from 'node:zlib';
import type { Rolldown } from 'vite';
import { expect, test } from 'vitest';
import { firstLoad } from './firstLoadLimit.ts';

/**
 * Holds just the fields that firstLoad reads, hence the cast; the prefix lets ids match by their
 * ending, as absolute paths do.
 */
const chunk = (
  bytes: number,
  modules: readonly string[],
  imports: readonly string[] = [],
  css: readonly string[] = [],
) =>
  ({
    type: 'chunk',
    code: 'x'.repeat(bytes),
    moduleIds: modules.map((id) => `/project/${id}`),
    imports,
    viteMetadata: { importedCss: new Set(css) },
  }) as unknown as Rolldown.OutputChunk;
const style = (bytes: number) => ({ type: 'asset', source: 'x'.repeat(bytes) }) as Rolldown.OutputAsset;

test('counts what the frame and the home page import, each file once, and nothing that is loaded on demand', () => {
  const bundle = {
    'index.js': chunk(1000, ['app/main.tsx'], ['react.js'], ['index.css']),
    'home.js': chunk(200, ['app/home/page.tsx'], ['react.js', 'cards.js'], ['home.css']),
    'cards.js': chunk(30, ['ui/lists/CardColumns.tsx'], ['react.js'], ['index.css']),
    'react.js': chunk(4, ['node_modules/react/index.js']),
    'settings.js': chunk(50_000, ['app/settings/page.tsx'], ['react.js'], ['settings.css']),
    'index.css': style(500),
    'home.css': style(60),
    'settings.css': style(7000),
  };
  // Each style is zipped by itself and then added, as each travels alone.
  const zipped = [500, 60].map((bytes) => gzipSync('x'.repeat(bytes)).byteLength);
  // 1000 + 200 + 30 + 4 = 1234; counting react.js twice would give 1238.
  expect(firstLoad(bundle)).toEqual({ JavaScript: 1234, CSS: zipped[0]! + zipped[1]! });
});
