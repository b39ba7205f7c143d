import { expect, test } from 'vitest';
import type { UploadedFile } from '#core/api/uploads.ts';
import { chooseFile, type ListedFile } from './chosenFile.ts';
import { filesToUpload, withStored } from './filesToUpload.ts';

const choose = (name: string, type = '') => chooseFile(new File([name], name, { type }));
const answer = (name: string): UploadedFile => {
  const path = `tallowmere-chat-1-${name}`;
  return { name, type: 'text/csv', filename: path, file_path: path, thumbnail: null, thumbnail_path: null };
};

test.each([
  ['image/png', /^blob:/],
  ['text/csv', /^\/csv_file_preview.png$/],
  ['application/vnd.ms-excel.sheet.macroenabled.12', /^\/excel_file_preview.png$/],
  ['application/x-unknown', /^\/txt_file_preview.png$/],
  ['', /^\/txt_file_preview.png$/],
])('what stands for a chosen file of the type "%s"', (type, preview) => {
  expect(choose('a', type).preview).toMatch(preview);
});

test('what is uploaded: chosen files that were not sent yet', () => {
  const [fresh, sent, failed] = [choose('fresh'), choose('sent'), choose('failed')];
  const stored: ListedFile = { id: 1, name: 'stored', type: '', filename: 'stored' };
  const uploads = new Map([
    [sent.token, 'sent'],
    [failed.token, 'failed'],
  ] as const);
  expect(filesToUpload([stored, sent, fresh, failed], uploads)).toEqual([fresh]);
});

test('records take the place of what was sent, whatever became of the list meanwhile', () => {
  const [removed, csv, picture, later] = [choose('gone'), choose('a.csv'), choose('b.png', 'image/png'), choose('c')];
  const stored = [removed, csv, picture].map(({ name }) => answer(name));
  expect(withStored([later, picture, csv], [removed, csv, picture], stored)).toEqual([
    later,
    { ...answer('b.png'), token: picture.token, preview: null }, // its address means nothing to others
    { ...answer('a.csv'), token: csv.token, preview: '/txt_file_preview.png' },
  ]);
});
