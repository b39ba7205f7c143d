/*
 * Drives the contracts tab through its buttons and fields, against mocked services that keep a
 * small server state in `contracts` and `excluded`. Tests reassign `contracts` to play a
 * colleague's change or a request that worked although its answer was lost. A header beside the
 * tab reads the same contracts through useContracts, so checks made there show that a change
 * reaches other places on the page. The state is set up anew before each test, and what the
 * session keeps outside the components is cleared afterwards.
 */
import { act, screen, waitFor, within } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Contract, ContractRate } from '#core/records/contract.ts';
import type { ServiceFailure } from '#core/records/result.ts';
import { getClientContracts, setDefaultClientContract } from '#core/services/clientContracts.ts';
import {
  addProjectContract,
  deleteProjectContract,
  getProjectContracts,
  setDefaultProjectContract,
  setExcludedContracts,
  updateProjectContract,
} from '#core/services/projectContracts.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleContract } from '#testing/samples/contract.ts';
import { sampleUserData } from '#testing/samples/person.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { ContractsTab } from './ContractsTab.tsx';
import { ContractList } from './list/ContractList.tsx';
import { useContracts } from './useContracts.ts';

vi.mock('#core/services/projectContracts.ts', () => ({
  addProjectContract: vi.fn(),
  deleteProjectContract: vi.fn(),
  getProjectContracts: vi.fn(),
  setDefaultProjectContract: vi.fn(),
  setExcludedContracts: vi.fn(),
  updateProjectContract: vi.fn(),
}));
vi.mock('#core/services/clientContracts.ts', () => ({
  getClientContracts: vi.fn(),
  setDefaultClientContract: vi.fn(),
}));
// A plain function rather than a vi.fn, so resetting the mocks leaves it alone.
vi.mock('#core/services/contracts.ts', () => ({ getContractHistory: async () => ({ success: false }) }));

/**
 * The given fields are spread last, so a test can replace the name or the project, too.
 */
const own = (id: number, fields: Partial<Contract> = {}) =>
  sampleContract({ id, project_id: 'p1', name: `Contract ${id}`, ...fields });

/** As the server has them. */
let contracts: readonly Contract[];
/**
 * Ids of the client's contracts that the project leaves out.
 */
let excluded: readonly number[];
beforeEach(() => {
  excluded = [];
  contracts = [own(1, { is_default: true }), own(2)];
  // The variables are read at each call, so a test that reassigns `contracts` changes what the
  // next load gets without mocking again.
  vi.mocked(getProjectContracts).mockImplementation(async () => ({
    success: true,
    contracts,
    client_contracts: [8, 9].map((id) => ({
      ...sampleContract({ id, name: `Client's ${id}` }),
      excluded: excluded.includes(id),
    })),
  }));
  // The ids sent replace the former list as a whole. A call with [9] after one with [8] would
  // bring 8 back.
  vi.mocked(setExcludedContracts).mockImplementation(async (_, ids) => {
    excluded = ids;
    return { success: true };
  });
});
afterEach(async () => {
  // This drops the implementations along with the recorded calls, which is why beforeEach sets
  // them for each test.
  vi.resetAllMocks();
  await act(async () => clearPersonalState());
  // Texts left here would outlive the test, and one test expects the collection to be empty.
  for (const place of unsentTexts.now().keys()) unsentTexts.remove(place);
});

/** The header of the page, which shows the same contracts. */
function Header() {
  // Excluded contracts are missing here, while the tab still lists them. That is how the tests see
  // an exclusion take effect.
  const { contracts: shown, clientContracts } = useContracts({ projectId: 'p1' });
  return (
    <header>
      <ContractList contracts={[...shown, ...clientContracts.filter(({ excluded }) => !excluded)]} />
    </header>
  );
}

async function open() {
  const app = renderInApp(
    <>
      <Header />
      <ContractsTab projectId="p1" />
    </>,
    { state: { projects: [sampleProject({ id: 'p1', client_id: 'c1' })] } },
  );
  // The tab shows this button only once its contracts are known, so the tests start with loaded
  // data.
  await screen.findByText('Add Contract');
  const press = (name: string | RegExp) => app.user.click(screen.getByRole('button', { name }));
  const fill = async (label: string, text: string) => {
    // Cleared first, because typing alone would add to the text that is there.
    const field = screen.getByLabelText(label);
    await app.user.clear(field);
    await app.user.type(field, text);
  };
  return { ...app, press, fill };
}

/**
 * The names in the order shown, with a star for the default: "Contract 1*", "Contract 2".
 */
const namesIn = (place: HTMLElement) =>
  within(place)
    .getAllByRole('listitem')
    .map((item) => item.querySelector('strong')!.textContent + (within(item).queryByLabelText('Default') ? '*' : ''));
const inHeader = () => namesIn(screen.getByRole('banner'));
/**
 * Undefined while there is no toast, so a waitFor around a check of it tries again.
 */
const toast = () => document.querySelector('.Toastify__toast')?.textContent;

test('a contract is made once, though its answer was lost and it was corrected and sent twice since', async () => {
  const { press, fill, user } = await open();
  // The contract is stored, but the answer is a failure without a message: the server did the work
  // and the page can't know.
  vi.mocked(addProjectContract).mockImplementation(async (_, form) => {
    contracts = [...contracts, own(3, { name: form.name, type: form.type, rate: Number(form.rate) })];
    return { success: false };
  });
  vi.mocked(updateProjectContract).mockImplementation(async (_, id, form) => {
    const contract = own(id, { name: form.name, is_default: form.is_default });
    contracts = contracts.map((one) => (one.id === id ? contract : one));
    return { success: true, contract };
  });
  await press('Add Contract');
  screen.getByText(/From today on, it takes over from “Contract 1”\./);
  // Enter submits the form without a rate. Nothing may be sent, and the focus has to go to the
  // field that is wanting.
  await user.keyboard('{Enter}');
  screen.getByText('Enter the hourly rate.');
  expect(document.activeElement).toBe(screen.getByLabelText('Rate ($/hr)'));
  expect(addProjectContract).not.toHaveBeenCalled();
  await fill('Name', 'Care');
  // The comma makes this no valid amount, so the first request goes out only with "1500" below.
  await fill('Rate ($/hr)', '1,500');
  await press('Create');
  screen.getByText('Enter an amount like 87.50.');
  await fill('Rate ($/hr)', '1500');
  await press('Create');
  await waitFor(() => expect(toast()).toMatch('does not answer'));
  await fill('Name', 'Care plan');
  // By now the server has contract 3 under the name "Care". Both clicks must lead to that one: the
  // new name can only come from the update, as adding is counted once below.
  await user.dblClick(screen.getByRole('button', { name: 'Create' }));
  // The star has moved from contract 1 to the new one, although the mocked update changes contract
  // 3 alone.
  await waitFor(() =>
    expect(inHeader()).toEqual(['Contract 1', 'Contract 2', 'Care plan*', "Client's 8", "Client's 9"]),
  );
  expect(addProjectContract).toHaveBeenCalledTimes(1);
  expect(screen.queryByRole('group', { name: 'New contract' })).toBeNull();
});

test('presentation mode hides the price that a new contract needs, and the form says what to do', async () => {
  const { press, store } = await open();
  act(() => store.setItem('presentationMode', 'worker'));
  await press('Add Contract');
  screen.getByText(/Exit presentation mode to enter it\./);
  // The form stays open meanwhile, so the rate field is there without another press of "Add
  // Contract".
  act(() => store.setItem('presentationMode', 'off'));
  expect(screen.queryByText(/presentation mode/)).toBeNull();
  screen.getByLabelText('Rate ($/hr)');
});

test('an open form follows the contract, but for what was typed there', async () => {
  const { press, fill, store, user } = await open();
  await press('Edit contract: Contract 2');
  await fill('Name', 'Mine');
  await fill('Rate ($/hr)', '75');
  // A field that is typed in and then put back counts as untouched. It therefore takes the 90 that
  // arrives below, while the name keeps "Mine".
  await user.clear(screen.getByLabelText('Rate ($/hr)')); // as it was
  const contract = own(2, { name: 'Theirs', budgeted_hours: 12, rate: 90 });
  // The server's state changes before the store is told, so a reload would find the same contract
  // as the announcement.
  contracts = [contracts[0]!, contract];
  act(() => store.setItem('changedContract', { contract, isDeleted: false }));
  await waitFor(() => expect(screen.getByLabelText<HTMLInputElement>('Rate ($/hr)').value).toBe('90'));
  expect(screen.getByLabelText<HTMLInputElement>('Name').value).toBe('Mine');

  // "Mine" is still unsaved in the open form, so going to another contract asks first. Discarding
  // must also remove the stored text, or it would come back with the form.
  await press('Edit contract: Contract 1');
  await screen.findByText('Discard unsaved changes to this contract?');
  await press('Discard changes');
  await waitFor(() => expect(screen.getByLabelText<HTMLInputElement>('Name').value).toBe('Contract 1'));
  expect([...unsentTexts.now()]).toEqual([]);
  // Nothing has been typed for contract 1, so this closes the form without a question.
  await press('Cancel');
  expect(screen.queryByLabelText('Name')).toBeNull();
});

test('a save changes only what was typed here; what somebody else has changed, too, is told before it goes', async () => {
  const { press, fill } = await open();
  // Name and rate are both stored as sent, so an outdated value in the form would overwrite a
  // colleague's change.
  vi.mocked(updateProjectContract).mockImplementation(async (_, id, form) => {
    contracts = contracts.map((one) => (one.id === id ? { ...one, name: form.name, rate: Number(form.rate) } : one));
    return { success: true, contract: contracts.find((one) => one.id === id)! };
  });
  // Name and rate of each update so far, in the order sent.
  const sent = () => vi.mocked(updateProjectContract).mock.calls.map(([, , { name, rate }]) => [name, rate]);
  const changeElsewhere = (fields: Partial<Contract>) => (contracts = [contracts[0]!, { ...contracts[1]!, ...fields }]);

  await press('Edit contract: Contract 2');
  await fill('Name', 'Mine');
  // Only the server knows of this. The save has to send 90 for the rate that wasn't touched, not
  // the one the form was opened with.
  changeElsewhere({ rate: 90 });
  await press('Save changes');
  await waitFor(() => expect(screen.queryByLabelText('Name')).toBeNull());
  expect(sent()).toEqual([['Mine', '90']]);

  await press('Edit contract: Mine');
  await fill('Rate ($/hr)', '94');
  // Holds for one call; later updates go to the implementation above again.
  vi.mocked(updateProjectContract).mockImplementationOnce(async () => {
    changeElsewhere({ rate: 94 }); // by this try, whose answer is lost
    return { success: false };
  });
  await press('Save changes');
  await waitFor(() => expect(document.body.textContent).toContain('does not answer'));
  await fill('Name', 'Ours');
  await fill('Rate ($/hr)', '95');
  // The name now differs from both what the form knew and what was typed, so it is a conflict. The
  // rate is none: the 94 on the server came from this form's own try, and 95 may replace it.
  changeElsewhere({ name: 'Theirs' });
  await press('Save changes');
  await waitFor(() => expect(document.body.textContent).toContain('Somebody else has changed the same'));
  // Still two calls: the save was held back. The form shows the other's name for the conflict but
  // keeps the typed rate.
  expect(sent()).toHaveLength(2);
  expect(screen.getByLabelText<HTMLInputElement>('Name').value).toBe('Theirs');
  expect(screen.getByLabelText<HTMLInputElement>('Rate ($/hr)').value).toBe('95');
  // Choosing one's own name settles the conflict, and the next save goes out as the third call.
  await press('Use yours: Name');
  await press('Save changes');
  await waitFor(() => expect(sent()[2]).toEqual(['Ours', '95']));
});

/**
 * The id is derived from the day, so entries of one history differ as long as their days do.
 */
const priceSince = (start_date: string, rate: number, fields: Partial<ContractRate> = {}) => ({
  ...{ id: Date.parse(start_date), start_date, rate, amount: null, end_date: null, hours_used: 0 },
  ...fields,
});

test('what is planned is named, stays when the contract is renamed, and is taken back on its day', async () => {
  const later = { type: 'retainer', amount: 1300 } as const;
  // Contract 1 still carries an amount from its former type, which must not be shown as its price.
  // Contract 2 costs 120 now and has a retainer planned for 2050.
  contracts = [
    own(1, { rate: 90, amount: 1040 }), // it was a retainer
    own(2, {
      rate: 120,
      rate_effective_date: '2050-02-01',
      rate_history: [priceSince('2026-01-01', 120), priceSince('2050-02-01', 130, later)],
    }),
  ];
  // The answer is the contract as it was, so nothing is renamed here and "Contract 2" can be
  // opened by that name again.
  vi.mocked(updateProjectContract).mockImplementation(async (_, id) => ({
    success: true,
    contract: contracts.find((one) => one.id === id)!,
  }));
  const { press, fill } = await open();
  expect(screen.queryByText('$1,040')).toBeNull();
  const edit = async (id: number, fields: Readonly<Record<string, string>>) => {
    await press(`Edit contract: Contract ${id}`);
    for (const [label, text] of Object.entries(fields)) await fill(label, text);
  };
  // Waits until the form is gone, then returns the type, rate and effective day of the last
  // update.
  const save = async () => {
    await press('Save changes');
    await waitFor(() => expect(screen.queryByLabelText('Name')).toBeNull());
    const [, , { type, rate, rate_effective_date: day }] = vi.mocked(updateProjectContract).mock.lastCall!;
    return [type, rate, day];
  };
  await edit(2, { Name: 'Care' });
  expect(screen.getByRole('group', { name: 'Planned' }).textContent).toContain(
    'Retainer, $1,300.00 / month ($130.00/hr) from February 1, 2050',
  );
  // A rename sends the present price, 120, and not the planned 130. The empty day leaves the plan
  // alone.
  expect(await save()).toEqual(['hourly', '120', '']);
  // The present price with the planned day is what takes the plan back: 120 goes on from February
  // 1, 2050.
  await edit(2, { 'Effective on': '2050-02-01' });
  expect(await save()).toEqual(['hourly', '120', '2050-02-01']);

  // A day that was typed for another price doesn't stay for the present one.
  await edit(1, { 'Rate ($/hr)': '95', 'Effective on': '2026-01-01' });
  // With the rate back at 90 there is no new price to date, so the field goes and its day is not
  // sent.
  await fill('Rate ($/hr)', '90');
  expect(screen.queryByLabelText('Effective on')).toBeNull();
  await fill('Name', 'Care');
  expect(await save()).toEqual(['hourly', '90', '']);
});

// Each row holds the end of the title, the rate typed after the lost answer, and the rate and day
// then expected in the request.
test.each([
  ['as it was, asks again what time it concerns', '95', ['95', '2026-06-15']],
  ["corrected, is nobody else's", '99', ['99', '']],
  ['put back, is put back there, too', '90', ['90', '']],
])('after a lost answer a new rate that is saved %s', async (_, rate, expected) => {
  // The rate is 90 now and 95 from September on. The first try adds 95 from June 15, so the
  // history then has two entries with that rate.
  const [first, scheduled] = [priceSince('2026-01-01', 90), priceSince('2026-09-01', 95)];
  const planned = { rate_effective_date: '2026-09-01' };
  contracts = [own(2, { ...planned, rate: 90, rate_history: [first, scheduled] })];
  vi.mocked(updateProjectContract).mockImplementationOnce(async () => {
    contracts = [own(2, { ...planned, rate: 95, rate_history: [first, priceSince('2026-06-15', 95), scheduled] })];
    return { success: false };
  });
  const { press, fill } = await open();
  await press('Edit contract: Contract 2');
  await fill('Rate ($/hr)', '95');
  await press('Save changes');
  await waitFor(() => expect(toast()).toMatch('does not answer'));
  // From here on an update succeeds and answers with what the lost try has left on the server.
  vi.mocked(updateProjectContract).mockResolvedValue({ success: true, contract: contracts[0]! });
  await fill('Rate ($/hr)', rate);
  await press(/^Save/);
  await waitFor(() => expect(screen.queryByLabelText('Name')).toBeNull());
  // Saving 95 again sends June 15, the day the server gave the lost try, not the planned September
  // 1. For 99 and 90 the day stays empty.
  const [, , sent] = vi.mocked(updateProjectContract).mock.lastCall!;
  expect([sent.rate, sent.rate_effective_date]).toEqual(expected);
});

// Each row holds the end of the title, the default before, the one a colleague picks before
// "Undo", and the one expected in the end.
test.each([
  ['gives the former one back', 1, undefined, 1],
  ['leaves none where there was none', undefined, undefined, undefined],
  ['changes nothing that a colleague has chosen since', 1, 3, 3],
])('"Undo" of a new default contract %s', async (_, before, chosenSince, after) => {
  // Rebuilds all three contracts, so at most one is the default; undefined matches no id and
  // leaves none.
  const setDefault = (id: number | undefined) =>
    (contracts = [1, 2, 3].map((each) => own(each, { is_default: each === id })));
  setDefault(before);
  vi.mocked(setDefaultProjectContract).mockImplementation(async (__, id) => {
    setDefault(id);
    return { success: true };
  });
  // An update with is_default off leaves the server without a default, the state that the second
  // row has to get back to.
  vi.mocked(updateProjectContract).mockImplementation(async (__, id, form) => {
    setDefault(form.is_default ? id : undefined);
    return { success: true, contract: contracts.find((one) => one.id === id)! };
  });
  const { press, user } = await open();
  await press('Set as default: Contract 2');
  const undo = await screen.findByRole('button', { name: 'Undo' });
  // Only the server changes here. "Undo" has to notice that contract 3 has taken over, or it would
  // put contract 1 back over the colleague's choice.
  if (chosenSince) setDefault(chosenSince);
  await user.click(undo);
  if (chosenSince) await screen.findByText('The default has been changed since. It stays as it is.');
  const names = [1, 2, 3].map((id) => `Contract ${id}${id === after ? '*' : ''}`);
  await waitFor(() => expect(inHeader().slice(0, 3)).toEqual(names));
  // The server is checked as well, since the header alone could show a default that was never
  // saved.
  expect(contracts.find(({ is_default }) => is_default)?.id).toBe(after);
});

test('a refused change is taken back alone, and each exclusion sends all that hold by then', async () => {
  const { press } = await open();
  let refuse = (_answer: ServiceFailure) => {};
  // The answer is held back until the test calls `refuse`. The promise runs its function at once,
  // so `refuse` is set before the button is pressed.
  vi.mocked(setDefaultProjectContract).mockReturnValue(new Promise((resolve) => (refuse = resolve)));
  await press('Set as default: Contract 2');
  // The star moves before the server has answered.
  expect(inHeader().slice(0, 2)).toEqual(['Contract 1', 'Contract 2*']);
  await press("Exclude: Client's 8");
  await press("Exclude: Client's 9");
  // By now two exclusions have been made on top of the pending default. Only the default may be
  // undone.
  refuse({ success: false, status: 409, message: 'Not now.' });
  await waitFor(() => expect(toast()).toBe('Not now.'));
  // The list is replaced as a whole, so the second call has to contain 8 as well as 9.
  await waitFor(() =>
    expect(vi.mocked(setExcludedContracts).mock.calls).toEqual([
      ['p1', [8]],
      ['p1', [8, 9]],
    ]),
  );
  // Contract 1 has its star back, and the client's contracts are still left out.
  expect(inHeader()).toEqual(['Contract 1*', 'Contract 2']);
});

test('the keyboard goes on where a form, a button or a contract is gone', async () => {
  contracts = [own(1, { is_default: true }), own(2), own(3)];
  vi.mocked(setDefaultProjectContract).mockResolvedValue({ success: true });
  vi.mocked(deleteProjectContract).mockResolvedValue({ success: true });
  const { user } = await open();
  // The buttons carry the contract's name in their label, so the label tells which row has the
  // focus.
  const focused = () => document.activeElement?.getAttribute('aria-label');
  screen.getByRole('button', { name: 'Edit contract: Contract 2' }).focus();
  // Enter opens the form, and the rest is typed into whatever field has the focus then. That
  // leaves unsaved text, so "Cancel" has to ask.
  await user.keyboard('{Enter} and more');
  screen.getByRole('button', { name: 'Cancel' }).focus();
  await user.keyboard('{Enter}');
  (await screen.findByRole('button', { name: 'Discard changes' })).focus();
  await user.keyboard('{Enter}');
  await waitFor(() => expect(focused()).toBe('Edit contract: Contract 2'));

  // A default contract needs no such button, so the focus moves on to "Edit" in the same row.
  screen.getByRole('button', { name: 'Set as default: Contract 2' }).focus();
  await user.keyboard('{Enter}');
  await waitFor(() => expect(focused()).toBe('Edit contract: Contract 2'));
  screen.getByRole('button', { name: 'Delete contract: Contract 2' }).focus();
  await user.keyboard('{Enter}');
  (await screen.findByRole('button', { name: 'Delete' })).focus();
  await user.keyboard('{Enter}');
  // The whole row is gone, so the focus goes to the same button of the next contract.
  await waitFor(() => expect(focused()).toBe('Delete contract: Contract 3'));
});

test('the project in the store follows, the last deletion too', async () => {
  const { press, store } = await open();
  // The project record keeps its own contracts and the client's in one list.
  const active = () => store.now().projects[0]!.active_contracts.map(({ id }) => id);
  expect(active()).toEqual([1, 2, 8, 9]);
  vi.mocked(deleteProjectContract).mockResolvedValue({ success: true });
  for (const name of ['Contract 1', 'Contract 2']) {
    await press(`Delete contract: ${name}`);
    await press('Delete');
    await waitFor(() => expect(screen.queryByRole('button', { name: `Edit contract: ${name}` })).toBeNull());
  }
  // With the last own contract gone the list is empty, and that has to reach the project, too,
  // rather than pass for not loaded.
  expect(active()).toEqual([8, 9]);
});

test('a project that goes to another client inherits from that one', async () => {
  const { store } = await open();
  // Set after the first load, so contract 12 can only show up if the contracts are asked for
  // again.
  vi.mocked(getProjectContracts).mockResolvedValue({ success: true, contracts, client_contracts: [own(12)] });
  // Only the project's client changes in the store; nothing here asks for a reload.
  act(() => store.setItemFn('projects', (projects) => projects.map((project) => ({ ...project, client_id: 'c2' }))));
  await waitFor(() => expect(inHeader()).toEqual(['Contract 1*', 'Contract 2', 'Contract 12']));
});

test("a client's contracts are edited alike, and its projects follow", async () => {
  const ofClient = [3, 4].map((id) =>
    sampleContract({ id, client_id: 'c1', name: `Contract ${id}`, is_default: id === 3 }),
  );
  vi.mocked(getClientContracts).mockResolvedValue({ success: true, contracts: ofClient });
  vi.mocked(setDefaultClientContract).mockResolvedValue({ success: true });
  // Only p1 belongs to the client shown, so p2 tells whether the change stays within that client's
  // projects.
  const projects = [sampleProject({ id: 'p1', client_id: 'c1' }), sampleProject({ id: 'p2', client_id: 'c2' })];
  const { store, user } = renderInApp(<ContractsTab clientId="c1" />, { state: { projects } });
  await user.click(await screen.findByRole('button', { name: 'Set as default: Contract 4' }));
  const defaults = store
    .now()
    .projects.map((project) => project.active_contracts.filter(({ is_default }) => is_default).map(({ id }) => id));
  // The default of p1 has gone from contract 3 to 4, and p2 still has none.
  expect(defaults).toEqual([[4], []]);
});

test('guests ask for no contracts', () => {
  // The header is enough here, because it calls useContracts by itself.
  renderInApp(<Header />, { state: { userData: sampleUserData({ role: 'guest_user' }) } });
  expect(getProjectContracts).not.toHaveBeenCalled();
});
