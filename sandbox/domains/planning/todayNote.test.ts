/*
 * Checks over a newly started sandbox that two people's notes for today stay apart, and that
 * somebody without a note reads an empty one.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { signIn } from '../../signIn.ts';
import { type Sandbox, startSandbox } from '../../startSandbox.ts';

let server: Sandbox;
beforeEach(async () => void (server = await startSandbox()));
afterEach(() => server.close());

it("keeps each person's own note for today", async () => {
  const [mara, theo] = [await signIn(server, 1), await signIn(server, 4)];
  expect(await theo('GET today_note')).toMatchObject({ notes: '' });
  await theo('POST today_note', { notes: '<p>Buy stamps</p>' });
  // Mara saves after Theo, so a note shared by mistake would wipe his.
  await mara('POST today_note', { notes: '' });
  expect(await theo('GET today_note')).toMatchObject({ notes: '<p>Buy stamps</p>' });
  expect(await mara('GET today_note')).toMatchObject({ notes: '' });
});
