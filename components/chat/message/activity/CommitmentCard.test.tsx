/*
 * Checks the commitment card from each side: what its maker can send, and what everybody else
 * reads. The helper draws the card in an app state with sample people and a chat that has one
 * visitor from outside the company. The service functions are spied on and given fresh answers
 * before each test, so call counts start from zero.
 */
import { screen } from '@testing-library/react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ServiceResult } from '#core/records/result.ts';
import { confirmCommitment, declineCommitment } from '#core/services/commitments.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { people } from '#testing/samples/agency.ts';
import { type ChatContext, ChatPanelContext } from '../../chatContext.ts';
import { CommitmentCard, type CommitmentMetadata } from './CommitmentCard.tsx';

vi.mock(import('#core/services/commitments.ts'), { spy: true });

/**
 * The ids of the viewers. The third is neither maker nor witness, and so stands for any onlooker.
 */
const [MAKER, WITNESS, OTHER] = [1002, 1004, 1003];
/** Of another company, and in the chat. */
const visitor = { ...people[0]!, id: 2001, name: 'Sam Whitfield' };

/**
 * Draws a pending promise as the given viewer sees it; the second argument overrides single
 * fields. The maker's id is passed as a string while the viewer's is a number, so the tests also
 * need the card to match ids across the two types.
 */
function show(viewerId: number, metadata: Partial<CommitmentMetadata> = {}) {
  const chat = { viewerId, roomUsers: [visitor] as ChatContext['roomUsers'] } as ChatContext; // all that the card reads of it
  const pending: CommitmentMetadata = {
    action: 'commitment_pending',
    commitment_id: 6,
    maker_company_user_id: String(MAKER),
    witness_company_user_id: WITNESS,
    description: 'The map on Friday',
    suggested_due_date: '2026-11-13',
    ...metadata,
  };
  return renderInApp(
    <ChatPanelContext value={chat}>
      <CommitmentCard metadata={pending} createdAt="2026-11-12 11:03:00" />
    </ChatPanelContext>,
    { state: { company_users: people } },
  );
}

// The reset has to come first, as it would wipe the answers set after it.
beforeEach(() => {
  vi.resetAllMocks();
  vi.mocked(confirmCommitment).mockResolvedValue({ success: true });
  vi.mocked(declineCommitment).mockResolvedValue({ success: true });
});

test('the maker confirms with one request, however often they press, and may try again after a refusal', async () => {
  // Keeps the answer in the test's hands: the request stays open during both presses, and refuse
  // ends it.
  let refuse = () => {};
  const refused: Promise<ServiceResult> = new Promise((answer) => {
    refuse = () => answer({ success: false, message: 'It is too late.' });
  });
  vi.mocked(confirmCommitment).mockReturnValue(refused);
  const { user } = show(MAKER);
  const confirm = screen.getByRole('button', { name: 'Confirm (Fri Nov 13)' });
  // Both presses fall before the answer, so the second must be dropped by the card itself.
  await user.dblClick(confirm);
  refuse();
  await screen.findByText('It is too late.');
  // Undefined as the second argument means that the suggested date was accepted as it stands.
  expect(confirmCommitment).toHaveBeenCalledExactlyOnceWith(6, undefined);

  // The refusal must have opened the way for another request, even one of the other kind.
  await user.click(screen.getByRole('button', { name: 'Not a commitment' }));
  expect(declineCommitment).toHaveBeenCalledExactlyOnceWith(6);
});

// The picker is opened and submitted without a change, so the stored 16:30 has to survive the way
// into the field's local time and back to the same instant.
test('another date is sent as the instant that the maker picked', async () => {
  const { user } = show(MAKER, { suggested_due_date: '2026-11-13 16:30:00' });
  await user.click(screen.getByRole('button', { name: 'Pick another date' }));
  await user.click(screen.getByRole('button', { name: 'Confirm' }));
  expect(confirmCommitment).toHaveBeenCalledExactlyOnceWith(6, '2026-11-13T16:30:00.000Z');
});

// Each viewer here is somebody other than the maker, which is why the absence of buttons can be
// checked for all rows. Between them the rows cover the fallback names, a person known through the
// chat alone, a missing date, and a confirmed date that takes the place of the suggested one.
test.each<[who: string, viewer: number, metadata: Partial<CommitmentMetadata>, text: string]>([
  ['the witness', WITNESS, {}, 'Waiting on Theo Okafor to confirm.'],
  ['anybody else', OTHER, {}, 'Priya Nair is asking Theo Okafor to confirm.'],
  [
    'people who are gone',
    OTHER,
    { maker_company_user_id: 7, witness_company_user_id: null },
    'someone is asking the author to confirm.',
  ],
  [
    'somebody of another company',
    OTHER,
    { maker_company_user_id: visitor.id },
    'Priya Nair is asking Sam Whitfield to confirm.',
  ],
  ['no date', OTHER, { suggested_due_date: null }, 'From Theo Okafor — no date suggested.'],
  [
    'a confirmed one',
    OTHER,
    { action: 'commitment_confirmed', confirmed_due_date: '2026-11-16 15:30:00' },
    'Theo Okafor committed to Priya Nair — deliver by Mon Nov 16, 3:30 PM.',
  ],
  ['a declined one', OTHER, { action: 'commitment_declined' }, "Theo Okafor said this wasn't a commitment."],
])('what the card says: %s', (_, viewer, metadata, text) => {
  show(viewer, metadata);
  expect(screen.getByText(text)).toBeTruthy();
  expect(screen.queryByRole('button')).toBeNull();
});
