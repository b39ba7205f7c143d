import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { isWindowHeld } from '#core/navigation/isWindowHeld.ts';
import * as companies from '#core/services/companies.ts';
import * as members from '#core/services/members.ts';
import * as setupCards from '#core/services/setupCards.ts';
import { registerSender } from '#core/session/sendUnsentTexts.ts';
import { readSession, startSession } from '#core/session/session.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { sampleUserData, sampleCompanyUser } from '#testing/samples/person.ts';
import { sampleSetupStatus } from '#testing/samples/setupStatus.ts';
import * as dialogs from '#ui/dialogs/confirmed.ts';
import * as toasts from '#ui/toasts/toasts.ts';
import { followToCompany, reloadInCompany, switchCompany } from './switchCompany.ts';

const owner = { id: 1001, company_id: 101, name: 'Mara Lindqvist', color: '#673ab7', user_role: 'admin' } as const;
const guest = { id: 1101, company_id: 102, name: 'Mara L.', color: null, user_role: 'guest_user' } as const;

const mara = sampleUserData({ access_token: 'token', companyUser: owner });

const reload = vi.fn();
beforeEach(() => {
  vi.spyOn(setupCards, 'getSetupStatus').mockResolvedValue(sampleSetupStatus({ pending_count: 7 }));
  window.dispatchEvent(new Event('pagehide')); // as if the page of the test before had gone
  reload.mockClear();
  vi.spyOn(location, 'replace').mockImplementation(reload);
  startSession(mara);
  localStorage.setItem('lastProjectURL', '/projects?id=12');
  localStorage.setItem('lastOpenedChatId', '7');
  sessionStorage.setItem('report_filters_payable', '{"selectedClients":["a"]}');
  history.replaceState(null, '', '/projects?id=12&task_id=5&client=a');
});

test('the person goes on as who they are there, without what was remembered of the former company', async () => {
  const set = vi.spyOn(companies, 'setCurrentCompany').mockResolvedValue({ success: true });
  const users = [
    sampleCompanyUser({ ...guest, id: 1102, user_id: 2 }),
    sampleCompanyUser({ ...guest, user_id: 1, address: 'private' }),
  ];
  vi.spyOn(members, 'loadUsers').mockResolvedValue({ success: true, users, pending_invites: [] });
  await switchCompany(102);
  expect(set).toHaveBeenCalledExactlyOnceWith(102);
  expect(readSession()).toMatchObject({ ...mara, role: 'guest_user', companyUser: guest, setup_pending_count: 7 });
  expect(readSession()?.companyUser).not.toHaveProperty('address');
  expect([localStorage.getItem('lastProjectURL'), localStorage.getItem('lastOpenedChatId')]).toEqual([null, null]);
  expect(sessionStorage.getItem('report_filters_payable')).toBeNull();
  expect(reload).toHaveBeenCalledExactlyOnceWith('/projects');

  for (const closed of ['/invoices?id=2043', '/403']) {
    history.replaceState(null, '', closed); // not for guests
    reloadInCompany();
    expect(reload).toHaveBeenLastCalledWith('/');
  }
});

test.each<[what: string, go: () => Promise<unknown>, sends: boolean]>([
  ['is sent, or stays', () => switchCompany(102), true],
  // The server works in another company already.
  ['stays on the way back there, and is not saved in the other one', () => switchCompany(101, true), false],
  ['stays in a tab that follows to another one, and is not saved there', followToCompany, false],
])('what was typed in a company %s', async (_, go, sends) => {
  vi.spyOn(companies, 'setCurrentCompany').mockResolvedValue({ success: true });
  vi.spyOn(members, 'loadUsers').mockResolvedValue({ success: false });
  vi.spyOn(dialogs, 'confirmed').mockResolvedValue(true); // these tests have no storage that keeps the texts
  const send = vi.fn(async () => undefined);
  onTestFinished(registerSender(send));
  unsentTexts.keep('note 7', { text: 'Half a day' });
  await go();
  expect([...unsentTexts.now().keys()]).toEqual(['note 7']);
  expect(send).toHaveBeenCalledTimes(sends ? 1 : 0);
  expect(reload).toHaveBeenCalledOnce();
});

test('a refusal is told, and all stays as it is', async () => {
  vi.spyOn(companies, 'setCurrentCompany').mockResolvedValue({ success: false, message: 'Company not found.' });
  const told = vi.spyOn(toasts, 'toastError').mockReturnValue();
  await switchCompany(102);
  expect(told).toHaveBeenCalledWith('Company not found.');
  expect(readSession()).toEqual(mara);
  expect(localStorage.getItem('lastProjectURL')).toBe('/projects?id=12');
  expect(reload).not.toHaveBeenCalled();
});

test('who has a file that is not sent is asked before the server changes the company, and then no more', async () => {
  const set = vi.spyOn(companies, 'setCurrentCompany').mockResolvedValue({ success: true });
  vi.spyOn(members, 'loadUsers').mockResolvedValue({ success: false });
  const ask = vi.spyOn(dialogs, 'confirmed').mockResolvedValue(false);
  const hold = (event: Event) => event.preventDefault();
  window.addEventListener('beforeunload', hold);
  onTestFinished(() => window.removeEventListener('beforeunload', hold));
  expect(await switchCompany(102)).toBe(false);
  expect(set).not.toHaveBeenCalled();

  ask.mockResolvedValue(true);
  reload.mockImplementation(() => expect(isWindowHeld()).toBe(false));
  expect(await switchCompany(102)).toBe(true);
  expect(reload).toHaveBeenCalledOnce();
});
