import { expect, test, vi } from 'vitest';
import { chooseTile, type ThumbnailFile, type Tile } from './chooseTile.ts';

vi.mock('#core/settings.ts', () => ({
  settings: { CHAT_FILES_BASE: 'https://files.test', FAVICON_SERVICE_URL: 'https://icons.test/' },
}));

const link = (href: string | undefined, ...icons: string[]): Tile => ({
  kind: 'link',
  href,
  pictures: icons.map((src) => ({ src, isIcon: true })),
});
const file = (name: string, color: string): Tile => ({ kind: 'file', name, color });

test.each<[what: string, file: ThumbnailFile, tile: Tile]>([
  ['a note', { type: 'note', filename: 'https://a.test/1.png' }, { kind: 'note' }],
  ['a stored picture', { type: 'image/png', filename: 'a.png' }, { kind: 'picture', src: 'https://files.test/a.png' }],
  [
    'a picture with a small version',
    { type: 'image/png', filename: 'a.png', thumbnail: 'small/a.png' },
    { kind: 'picture', src: 'https://files.test/small/a.png' },
  ],
  [
    'a picture that is just chosen',
    { type: 'image/png', preview: 'blob:https://a.test/1' },
    { kind: 'picture', src: 'blob:https://a.test/1' },
  ],
  [
    'a link to a picture',
    { type: 'link', filename: 'https://a.test/1.PNG' },
    { kind: 'picture', src: 'https://a.test/1.PNG' },
  ],
  [
    'a link that only ends like a picture',
    { type: 'link', filename: 'https://a.test/mexico' },
    link('https://a.test/mexico', 'https://icons.test/a.test.ico'),
  ],
  [
    'a link by its address alone',
    { file_path: 'HTTPS://a.test/x', preview: '/icon.svg' },
    link('HTTPS://a.test/x', '/icon.svg', 'https://icons.test/a.test.ico'),
  ],
  [
    'a link with a picture of its page',
    { type: 'link', filename: 'https://a.test/', thumbnail: 'page.png' },
    {
      kind: 'link',
      href: 'https://a.test/',
      pictures: [
        { src: 'https://files.test/page.png', isIcon: false },
        { src: 'https://icons.test/a.test.ico', isIcon: true },
      ],
    },
  ],
  ['a link that is no address', { type: 'link', filename: 'our wiki' }, link(undefined)],
  ['a link that would run a script', { type: 'link', filename: 'javascript:alert(1)' }, link(undefined)],
  [
    'an Asana item',
    { type: 'asana', url: 'https://board.test/1', name: 'a.pdf' },
    { kind: 'asana', href: 'https://board.test/1' },
  ],
  ['a document', { type: 'application/pdf', name: 'report.pdf' }, file('report.pdf', '#ffc700')],
  ['an ending in capitals', { type: 'application/pdf', name: 'REPORT.PDF' }, file('REPORT.PDF', '#606060')],
  ['an ending without a dot', { name: 'mypdf', file_path: 'a.pdf' }, file('mypdf', '#606060')],
  ['nothing known', {}, file('', '#606060')],
])('the tile of %s', (_, given, tile) => {
  expect(chooseTile(given)).toEqual(tile);
});
