/*
 * Runs entries through resourceKind, mostly ones where type, name and stored name point to
 * different kinds.
 */
import { expect, test } from 'vitest';
import { resourceKind } from './resourceKind.ts';

// Picture endings are compared as written, so map.PNG stays a link; document endings may stand in
// the middle, so plan.docs.zip is a document.
test.each([
  ['note', { type: 'note', name: 'Plan.md' }],
  ['markdown', { type: 'text/markdown', name: 'README.MD', filename: 'a' }],
  ['markdown', { type: 'text/plain', name: 'notes', filename: 'notes.md' }],
  ['picture', { type: 'image/png', name: 'a', filename: null }],
  ['picture', { type: 'link', filename: 'https://a.test/map.png' }],
  ['link', { type: 'link', filename: 'https://a.test/map.PNG' }],
  ['link', { type: 'link', filename: 'https://a.test/plan.pdf' }],
  ['video', { type: 'video/mp4', filename: 'walk.mp4' }],
  ['document', { type: 'application/pdf', filename: 'plan.pdf' }],
  ['document', { type: 'application/zip', filename: 'plan.docs.zip' }],
  ['file', { type: 'application/octet-stream', name: 'PHOTO.JPG', filename: 'PHOTO.JPG' }],
  ['file', {}],
] as const)('%s: %o', (kind, entry) => {
  expect(resourceKind(entry)).toBe(kind);
});
