/*
 * Checks what uploads and downloads tell their callers when the server accepts, refuses or does
 * not answer at all. `answer` sets the body and status for the requests that follow, and a
 * rejected `fetch` stands for a lost connection. Saving is mocked, so the tests read file names
 * from the calls of `saveFile`, and the clock is fixed because some names contain the time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { sampleUserData } from '#testing/samples/person.ts';
import { endSession, startSession } from '../session/session.ts';
import { downloadAccountData, downloadCsv, downloadInvoicePaymentsCsv } from './downloads.ts';
import { NO_ANSWER } from './noAnswer.ts';
import { saveFile, saveLinkedFile } from './saveFile.ts';
import { downloadFile, storedAddress } from './storedFiles.ts';
import { getMetaData, upload, uploadAsanaJSON, uploadAvatar } from './uploads.ts';

vi.mock('./saveFile.ts', () => ({ saveFile: vi.fn(), saveLinkedFile: vi.fn() }));

const file = new File(['x'], 'x.png');
const member = { company_user: { id: 1, name: 'Ada' } };
const fetch = vi.fn<typeof globalThis.fetch>();
/**
 * Makes a new Response for each request, since a body can be read only once. Text is encoded too:
 * a page such as `<h1>Forbidden</h1>` arrives as a JSON string, which parses, but to no object
 * with fields.
 */
const answer = (body: unknown, status = 200) =>
  fetch.mockImplementation(async () => new Response(JSON.stringify(body), { status }));

beforeEach(() => {
  vi.stubGlobal('fetch', fetch);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Some tests count the calls or list them all, so those of earlier tests must be gone.
  vi.mocked(saveFile).mockClear();
  // Local time with months counted from 0: the second of January, 03:04:05, which gives
  // `20260102030405` in a file name.
  vi.useFakeTimers({ now: new Date(2026, 0, 2, 3, 4, 5) });
  startSession(sampleUserData({ access_token: 'token' }));
});

afterEach(() => {
  vi.useRealTimers();
  endSession();
});

// The columns are a name, the message expected on failure, the call, the body and the fields
// expected on success. For `files` the results keep the places of the answers: the first names no
// file and gives undefined, and in the third `Key` serves as path and name, `mimetype` as type.
test.each([
  [
    'files',
    undefined,
    () => upload([file, file, file]),
    [{}, { file_path: 'a', key: 'b' }, { Key: 'c', mimetype: 'image/png' }],
    { files: [undefined, { file_path: 'a' }, { file_path: 'c', filename: 'c', type: 'image/png' }] },
  ],
  ['a picture', undefined, () => uploadAvatar(1, file, { name: 'Ada', color: null }), member, member],
  ['a link', 'Metadata error', () => getMetaData('https://a.example'), { title: 'A' }, { data: { title: 'A' } }],
  ['a list', 'Error downloading CSV', () => downloadCsv('p'), '', {}],
])('%s: a failure is told by the result, never by a success', async (_, message, send, body, fields) => {
  answer(body);
  expect(await send()).toMatchObject({ success: true, ...fields });
  // The body is the one that just succeeded, so the status alone has to make it a failure.
  answer(body, 500);
  expect(await send()).toEqual({ success: false, status: 500, message });
  fetch.mockRejectedValue(new TypeError('Failed to fetch'));
  // `toEqual` takes an undefined property for a missing one: here no status may be given, and
  // where `message` is undefined, no message either.
  expect(await send()).toEqual({ success: false, message });
});

// The server's own words are passed on for a refusal, even one with HTTP 200, but not for a 500. A
// 413 without a reason gets a text of the client's own, and a 403 without one gets none.
test.each([
  ['a reason', 413, { message: 'Up to 64 MB.' }, 'Up to 64 MB.'],
  ["a gateway's page", 413, '<h1>Request Entity Too Large</h1>', 'That is too large to be sent.'],
  ['a refusal with HTTP 200', 200, { success: false, message: 'The disk is full.' }, 'The disk is full.'],
  ['a page that gives no reason', 403, '<h1>Forbidden</h1>', undefined],
  ['a server at fault', 500, { message: 'Server Error' }, undefined],
])('files and pictures are refused with the words of the server: %s', async (_, status, body, message) => {
  answer(body, status);
  for (const send of [() => upload([file]), () => uploadAvatar(1, file)]) {
    expect(await send()).toEqual({ success: false, status, message });
  }
});

// Unlike the other uploads, an import always has a message: the server's for the 422, a general
// one for the 500, and `NO_ANSWER` when the connection failed.
test('an import says why it was refused, and has no status when there was no answer', async () => {
  answer({ message: 'That is no export.' }, 422);
  expect(await uploadAsanaJSON(file, 'p')).toEqual({ success: false, status: 422, message: 'That is no export.' });
  answer('', 500);
  expect(await uploadAsanaJSON(file, 'p')).toEqual({ success: false, status: 500, message: 'Upload error' });
  fetch.mockRejectedValue(new TypeError('Failed to fetch'));
  expect(await uploadAsanaJSON(file, 'p')).toEqual({ success: false, message: NO_ANSWER });
});

test('a picture goes with the fields that have a value', async () => {
  answer({});
  await uploadAvatar(7, file, { name: 'Ada', color: null });
  const [url, init] = fetch.mock.lastCall!;
  expect(url).toBe('/api/company_users/7/avatar');
  // `color` is missing because its value is null; turned into text, it would reach the server as
  // the word "null".
  expect([...(init!.body as FormData).keys()]).toEqual(['avatar', 'name']);
});

test('files are saved under their names', async () => {
  answer('');
  await downloadCsv('p1');
  await downloadInvoicePaymentsCsv(5);
  expect(fetch.mock.lastCall![0]).toBe('/api/invoice_payments/csv?client=5');
  await downloadAccountData();
  // In the order of the three downloads above.
  expect(vi.mocked(saveFile).mock.calls.map(([, name]) => name)).toEqual([
    'project-p1.csv',
    'payments20260102030405.csv',
    'tallowmere-export-20260102030405.json',
  ]);
});

// The export throws where the other downloads return a failure. The 403 has a text of its own, the
// 429 adds the server's reason to the general one, and the 500 leaves the server's message out.
test.each([
  [403, {}, 'Only admins can export company data.'],
  [500, { message: 'Server Error' }, 'Failed to export account data.'],
  [429, { message: 'One export an hour.' }, 'Failed to export account data. One export an hour.'],
])('an export refused with %i says why', async (status, refusal, text) => {
  answer(refusal, status);
  await expect(downloadAccountData()).rejects.toEqual(new Error(text));
});

test('a file that comes after its reader signed out is not saved', async () => {
  fetch.mockImplementation(async () => {
    // Signs out while the request is under way. The content belongs to the session that asked, so
    // it must not be saved once that is over.
    endSession();
    return new Response('secret');
  });
  expect(await downloadAccountData()).toEqual({ success: false, signedOut: true });
  expect(saveFile).not.toHaveBeenCalled();
});

test('a stored file is saved under its name, and one of another server is left to the browser', async () => {
  // Built with `storedAddress`, because `downloadFile` fetches only addresses that begin with that
  // base.
  const address = storedAddress('tallowmere-chat-1-a.png');
  const download = () => downloadFile(address, 'a.png');
  answer('');
  expect(await download()).toEqual({ success: true });
  expect(saveFile).toHaveBeenCalledExactlyOnceWith(expect.any(Blob), 'a.png');
  answer('', 404);
  expect(await download()).toEqual({ success: false, status: 404 });
  expect(console.error).toHaveBeenCalledWith('Failed to download file', expect.anything());

  await downloadFile('https://a.example/b.png', 'b.png');
  expect(saveLinkedFile).toHaveBeenCalledWith('https://a.example/b.png', 'b.png');
  // The last `fetch` is still the one for the stored file, so the other server's was never
  // requested from here. The options hold no headers, hence no token.
  expect(fetch).toHaveBeenLastCalledWith(address, { cache: 'no-store' });
});
