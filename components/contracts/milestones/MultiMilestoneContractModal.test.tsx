/*
 * Drives the dialog as a person would and checks what reaches the service. The three service calls
 * are mocked over one shared array that plays the server, so contracts made in one call are found
 * or deleted by the next. That lets the last test lose an answer after the work was done and look
 * at what is left. The array and the mocks are set up anew before each test.
 */
import { act, screen } from '@testing-library/react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { Contract } from '#core/records/contract.ts';
import type { MilestonesForm } from '#core/records/contractForm.ts';
import {
  addProjectMultiMilestoneContract,
  deleteProjectContract,
  getProjectContracts,
} from '#core/services/projectContracts.ts';
import { clearPersonalState } from '#core/session/personalState.ts';
import { renderInApp } from '#testing/renderInApp.tsx';
import { sampleContract } from '#testing/samples/contract.ts';
import { sampleProject } from '#testing/samples/project.ts';
import { MultiMilestoneContractModal } from './MultiMilestoneContractModal.tsx';

vi.mock('#core/services/projectContracts.ts', () => ({
  addProjectMultiMilestoneContract: vi.fn(),
  deleteProjectContract: vi.fn(),
  getProjectContracts: vi.fn(),
}));

/** As the server has them. */
let contracts: readonly Contract[];
const onSaved = vi.fn();
const onClose = vi.fn();

/**
 * Plays the server's part: joins the common name and the row's, as in "Redesign: Design", and
 * stores the result. With one contract stored, two new ones get the ids 101 and 102.
 */
function make(_: string, { name: whole, milestones }: MilestonesForm) {
  const made = milestones.map((milestone, at) =>
    sampleContract({ ...milestone, id: 100 + contracts.length + at, name: `${whole}: ${milestone.name}` }),
  );
  contracts = [...contracts, ...made];
  return made;
}

beforeEach(() => {
  // An older contract with the very name, type and amount that the last test types. Another try
  // must not take it for its own.
  contracts = [sampleContract({ id: 1, name: 'Redesign: Design', type: 'fixed_price', amount: 1200, end_date: null })];
  // Reads the array when called, so it answers with what was made or deleted meanwhile.
  vi.mocked(getProjectContracts).mockImplementation(async () => ({ success: true, contracts, client_contracts: [] }));
  vi.mocked(deleteProjectContract).mockImplementation(async (_, gone) => {
    contracts = contracts.filter(({ id }) => id !== gone);
    return { success: true };
  });
  vi.mocked(addProjectMultiMilestoneContract).mockImplementation(async (...sent) => ({
    success: true,
    contracts: make(...sent),
  }));
});
// Counted calls and personal state would otherwise carry over into the next test. Mounted
// components may react to the clearing, hence act.
afterEach(async () => {
  vi.clearAllMocks();
  await act(async () => clearPersonalState());
});

/**
 * Renders the dialog without a project, so one has to be chosen. Fields are looked up at each
 * call, because rows come and go.
 */
function open() {
  const projects = [
    sampleProject({ id: 'p1', name: 'Trail finder', client_name: 'Kestrel' }),
    sampleProject({ id: 'p2', name: 'Old shop', client_name: 'Birch', status: 'closed' }),
  ];
  const app = renderInApp(<MultiMilestoneContractModal isOpen onClose={onClose} onSaved={onSaved} />, {
    state: { projects },
  });
  return {
    ...app,
    press: (name: string) => app.user.click(screen.getByRole('button', { name })),
    // Found by its first word, since the rest changes with the number of named rows.
    create: () => screen.getByRole<HTMLButtonElement>('button', { name: /^Create/ }),
    fields: (label: string) => screen.getAllByLabelText<HTMLInputElement>(label),
  };
}

test('makes a contract of each named row, and only by its button', async () => {
  const { user, press, create, fields } = open();
  await user.type(fields('Contract name')[0]!, 'Redesign');
  await user.type(fields('Name')[0]!, 'Design');
  await user.type(fields('Amount')[0]!, '1,200.50');
  // Name and row are filled in; the project is still missing.
  expect(create().disabled).toBe(true);
  // The closed project is not offered.
  expect([...screen.getByLabelText('Project').children].map((one) => one.textContent)).toEqual([
    'Choose…',
    'Kestrel — Trail finder',
  ]);
  await user.selectOptions(screen.getByLabelText('Project'), 'p1');
  expect(create().textContent).toBe('Create 1 contract');

  // The new row takes the focus, so the keys typed next land in its name.
  await press('Add milestone');
  await user.keyboard('Build');
  // Two checks in one: Enter must not save, and "90,10" is no amount, whereas the comma in
  // "1,200.50" parts thousands.
  await user.type(fields('Amount')[1]!, '90,10{Enter}');
  expect(addProjectMultiMilestoneContract).not.toHaveBeenCalled();
  expect(create().textContent).toBe('Create 2 contracts');
  // The button stays enabled with a wrong amount; pressing it shows the error instead of sending.
  await user.click(create());
  expect(screen.getByText('Enter an amount like 87.50.')).toBeDefined();
  expect(addProjectMultiMilestoneContract).not.toHaveBeenCalled();

  // At cost needs no amount, so the error is gone, and the "90,10" left in the row is sent as
  // null.
  await user.selectOptions(fields('Type')[1]!, 'At Cost');
  await user.click(create());
  expect(addProjectMultiMilestoneContract).toHaveBeenCalledWith('p1', {
    name: 'Redesign',
    milestones: [
      { name: 'Design', type: 'fixed_price', amount: 1200.5, rate: null, end_date: null, notes: null },
      { name: 'Build', type: 'at_cost', amount: null, rate: null, end_date: null, notes: null },
    ],
  });
  expect(await screen.findByText('Created 2 milestones')).toBeDefined();
  expect(onSaved).toHaveBeenCalledOnce();
  expect(onClose).toHaveBeenCalledOnce();
});

test('a removed row comes back with all that was typed', async () => {
  const { user, press, fields } = open();
  await user.type(fields('Name')[0]!, 'Design');
  await user.type(fields('Amount')[0]!, '1200');
  await press('Add milestone');
  await user.keyboard('Build');
  await user.click(screen.getAllByRole('button', { name: 'Remove milestone' })[0]!);
  expect(fields('Name').map(({ value }) => value)).toEqual(['Build']);
  // Changes the other row between the removal and Undo, so an Undo that restored the old list
  // would lose the "!".
  await user.type(fields('Name')[0]!, '!');
  await user.click(await screen.findByRole('button', { name: 'Undo' }));
  expect(fields('Name').map(({ value }) => value)).toEqual(['Design', 'Build!']);
  expect(fields('Amount')[0]!.value).toBe('1200');
});

// Each row gives its name, what is typed before the second try, and the names the server should
// hold at the end. The first name is the older contract, which has to survive in both cases.
test.each([
  ['as it was', '', ['Redesign: Design', 'Redesign: Design']],
  ['after a correction', 's', ['Redesign: Design', 'Redesign: Designs']],
])('after a lost answer another try makes nothing twice, %s', async (_, correction, names) => {
  // Applies to the first call alone: the contracts are made, yet the answer says failure. The
  // second call gets the usual mock.
  vi.mocked(addProjectMultiMilestoneContract).mockImplementationOnce(async (...sent) => {
    make(...sent);
    return { success: false };
  });
  const { user, create, fields } = open();
  await user.type(fields('Contract name')[0]!, 'Redesign');
  await user.selectOptions(screen.getByLabelText('Project'), 'p1');
  await user.type(fields('Name')[0]!, 'Design');
  await user.type(fields('Amount')[0]!, '1200');
  await user.click(create());
  expect((await screen.findByRole('alert')).textContent).toMatch('The server does not answer.');
  expect(onClose).not.toHaveBeenCalled();

  // With "s" added, the contract of the first try no longer fits the form: "Redesign: Design" must
  // go and "Redesign: Designs" take its place.
  if (correction) await user.type(fields('Name')[0]!, correction);
  await user.click(create());
  expect(await screen.findByText('Created 1 milestone')).toBeDefined();
  expect(contracts.map(({ name }) => name)).toEqual(names);
});
