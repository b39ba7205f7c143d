import type { UserData } from '#core/records/person.ts';
import { isOpenCard, type SetupCard, type SetupCardKey, type SetupStatus } from '#core/records/setupCard.ts';
import { type Call, found, type Routes } from '../../call.ts';
import { serverTime } from '../../clock.ts';
import type { Records } from '../../records.ts';
import { change } from '../../rows.ts';
import type { CompanyUserRow } from '../accounts/peopleRecords.ts';
import { allowedFeatures } from './companySettings.ts';

/** In the order in which people see them. */
export const SETUP_CARDS: readonly SetupCardKey[] = [
  'watch-tour',
  'import-projects',
  'job-board',
  'quickbooks',
  'invite-teammates',
  'vault',
  'notifications',
  'theme',
];

/** Cards that decide for the whole company. */
const FOR_OWNERS: readonly SetupCardKey[] = ['job-board', 'quickbooks', 'invite-teammates'];
/** Cards of pages that guests don't have. */
const FOR_TEAM: readonly SetupCardKey[] = ['import-projects', 'vault'];

export const setup: Routes = {
  'GET setup/status': {
    for: 'signed-in',
    answer: ({ records, me }) => setupStatus(records, me),
  },

  'POST setup/cards/<key>/done': { for: 'signed-in', answer: (call) => settleCard('done', call) },
  'POST setup/cards/<key>/skip': { for: 'signed-in', answer: (call) => settleCard('skipped', call) },
  'POST setup/cards/<key>/reopen': { for: 'signed-in', answer: (call) => settleCard('pending', call) },

  'POST setup/reset': {
    for: 'signed-in',
    answer({ records, me }) {
      records.setupCards = records.setupCards.filter((row) => row.company_user_id !== me.id);
      return {};
    },
  },
};

function settleCard(status: SetupCard['status'], call: Call): object {
  const key = found(
    cardsFor(call.me, call.records).find((card) => card === call.path.key),
    'Card',
  );
  noteCard(key, status, call);
  return {};
}

function noteCard(key: SetupCardKey, status: SetupCard['status'], { records, me, clock }: Call): void {
  const settled = { company_user_id: me.id, key, status, changed_at: serverTime(clock.now()) };
  const row = records.setupCards.find((other) => other.company_user_id === me.id && other.key === key);
  if (row) change(records.setupCards, row, settled);
  else records.setupCards.push(settled);
}

/** The person has done elsewhere what an open card proposes. */
export function noteDone(key: SetupCardKey, call: Call): void {
  const { cards } = setupStatus(call.records, call.me);
  if (cards.some((card) => card.key === key && isOpenCard(card))) noteCard(key, 'auto_done', call);
}

/** How far somebody is with the set-up, which everybody goes through in each company, with the cards of their role. */
export function setupStatus(records: Records, me: CompanyUserRow): SetupStatus {
  const own = records.setupCards.filter((row) => row.company_user_id === me.id);
  const cards = cardsFor(me, records).map((key): SetupCard => {
    const card: SetupCard = { key, status: own.find((row) => row.key === key)?.status ?? 'pending' };
    const isFoundDone = key === 'vault' && isOpenCard(card) && hasMasterPassword(me, records);
    return isFoundDone ? { key, status: 'auto_done' } : card;
  });
  const open = cards.filter(isOpenCard);
  const lastChange = own
    .map((row) => row.changed_at)
    .sort()
    .at(-1);
  return {
    cards,
    pending_count: open.length,
    setup_completed_at: open.length > 0 ? null : (lastChange ?? me.created_at),
    next_recommended: open[0]?.key ?? null,
  };
}

/** The same as a session tells it. */
export function setupProgress(
  records: Records,
  me: CompanyUserRow,
): Pick<UserData, 'setup_pending_count' | 'setup_completed_at'> {
  const { pending_count: setup_pending_count, setup_completed_at } = setupStatus(records, me);
  return { setup_pending_count, setup_completed_at };
}

const hasMasterPassword = ({ user_id }: CompanyUserRow, { vaultUsers }: Records) =>
  vaultUsers.some((row) => row.user_id === user_id);

/** Nobody is asked to set up what they may not, or what their company has switched off. */
function cardsFor({ user_role, company_id }: CompanyUserRow, { companies }: Records): readonly SetupCardKey[] {
  const { settings } = companies.find((row) => row.id === company_id)!;
  const hasVault = allowedFeatures(settings).includes('vault');
  return SETUP_CARDS.filter(
    (key) =>
      (user_role === 'admin' || !FOR_OWNERS.includes(key)) &&
      (user_role !== 'guest_user' || !FOR_TEAM.includes(key)) &&
      (hasVault || key !== 'vault'),
  );
}
