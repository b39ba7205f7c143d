import type { Rolldown } from 'vite';
import { expect, test } from 'vitest';
import { listPageFiles } from './pageFiles.ts';

const chunk = (fileName: string, module: string, imports: readonly string[] = [], css: readonly string[] = []) =>
  ({
    type: 'chunk',
    fileName,
    facadeModuleId: `/project/${module}`,
    moduleIds: [`/project/${module}`],
    imports,
    viteMetadata: { importedCss: new Set(css) },
  }) as unknown as Rolldown.OutputChunk;
const sheet = (fileName: string, source: string) =>
  ({ type: 'asset', fileName, originalFileNames: [source] }) as unknown as Rolldown.OutputAsset;

test('each page is listed with all that it imports, but for what the frame loads', () => {
  const files = [
    chunk('index.js', 'app/main.tsx', ['react.js'], ['index.css']),
    chunk('react.js', 'node_modules/react/index.js'),
    chunk('days.js', 'app/days/page.tsx', ['rows.js', 'react.js']),
    chunk('vault.js', 'app/vault/page.tsx', ['index.js', 'rows.js'], ['vault.css']),
    chunk('rows.js', 'ui/lists/LongList.tsx', ['react.js'], ['rows.css']),
    chunk('dialog.js', 'ui/dialogs/Dialog.tsx'),
    ...['index.css', 'vault.css', 'rows.css'].map((name) => sheet(name, name)),
    sheet('fonts-1.css', 'ui/brand/fonts.css'),
  ];
  const { fonts, files: listed, pages } = listPageFiles(Object.fromEntries(files.map((file) => [file.fileName, file])));
  const filesOf = (page: string) => pages[page]!.map((at) => listed[at]);
  expect([fonts, filesOf('days'), filesOf('vault')]).toEqual([
    'fonts-1.css',
    ['days.js', 'rows.js', 'rows.css'],
    ['vault.js', 'rows.js', 'vault.css', 'rows.css'],
  ]);
});
