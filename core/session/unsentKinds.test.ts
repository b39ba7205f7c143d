import { expect, test } from 'vitest';
import { describePlace, partsAt, placeOf, type UnsentKind, unsentKinds } from './unsentKinds.ts';

/** As they stand in the storage of people's machines: a line that has to change here loses what they have typed. */
const KEPT: Readonly<Record<UnsentKind, Readonly<Record<string, readonly string[]>>>> = {
  taskText: { 'task 5f1c-a detail': ['5f1c-a', 'detail'], 'task 5f1c-a fixed_price': ['5f1c-a', 'fixed_price'] },
  subtaskTitle: { 'task 5f1c-a new subtask': ['5f1c-a'] },
  newSubtask: { 'task 5f1c-a subtask 77e0-b': ['5f1c-a', '77e0-b'] },
  newTask: { 'new task 5f1c-a': ['5f1c-a'] },
  movedEntries: { 'moved entries 5f1c-a': ['5f1c-a'] },
  project: { 'project 31 description': ['31', 'description'], 'project 31 statusList': ['31', 'statusList'] },
  rate: { 'rate 12': ['12'] },
  gitRepositories: { 'git repositories of project 31': ['31'] },
  gitBaseDirectory: { 'git base directory': [] },
  commitMessage: { 'commit message 31': ['31'] },
  invoiceText: { 'invoice 1001 note': ['1001', 'note'], 'invoice 1001 invoice_notes': ['1001', 'invoice_notes'] },
  invoiceLine: { 'invoice 1001 timer line 37': ['1001', 'timer', '37'] },
  appliedPart: { 'applied part 7f31-c': ['7f31-c'] },
  expenseNote: { 'expense 12 note': ['12'] },
  expenseLine: { 'expense 12 line': ['12'] },
  financeQuestion: { 'finance question': [] },
  sequenceSteps: { 'steps of sequence 3': ['3'] },
  newName: { 'name of a new sequence': ['sequence'], 'name of a new form': ['form'] },
  leadField: { 'lead 7 notes': ['7', 'notes'], 'lead 7 next_activity_at': ['7', 'next_activity_at'] },
  leadWords: { 'words for lead 7, log': ['7', 'log'], 'words for lead 7, step 3': ['7', 'step 3'] },
  leadMessage: { 'message to lead 7, step 3': ['7', '3'] },
  creative: { 'creative Kiln video headline': ['Kiln video', 'headline'] },
  callAid: { 'call aid': [] },
  workspaceOffer: { 'workspace offer 5f1c-a': ['5f1c-a'] },
  clientRate: { 'client rate 12': ['12'] },
  timerNote: { 'note 7': ['7'] },
  newTimer: { 'new timer 0c1d-e': ['0c1d-e'] },
  stop: { 'stop 7': ['7'] },
  endedTimer: { 'ended timer 7': ['7'] },
  promisedPush: { 'promised push 7f31-c': ['7f31-c'] },
  todayNote: { 'today note': [] },
  timeBlocks: { 'time blocks 2026-12-31': ['2026-12-31'] },
  planEntry: { 'plan entry lead:4': ['lead:4'] },
  dayCommitment: { 'commitment for 2026-12-31': ['2026-12-31'] },
  commitment: { 'commitment new, planner': ['new', 'planner'], 'commitment 9, dialog': ['9', 'dialog'] },
  standup: { standup: [] },
  assistantQuestion: { 'question to the assistant': [] },
  assistantTicket: { 'ticket from the assistant': [] },
  message: { 'chat task 5f1c-a 101': ['task', '5f1c-a', '101'] },
  messageWithoutRoom: { 'chat task 5f1c-a': ['task', '5f1c-a'] },
  sentMessage: { 'message direct 4 88f2-c': ['direct', '4', '88f2-c'] },
  editedMessage: { 'edited message project 140': ['project', '140'] },
  pendingFiles: { 'files of page 0c1d-e for chat task 5f1c-a 101': ['0c1d-e', 'chat task 5f1c-a 101'] },
  formattedMessage: { 'formatted chat invoice 6 999999': ['invoice', '6', '999999'] },
  sentFormattedMessage: { 'formatted chat invoice 6 2 sending 88f2-c': ['invoice', '6', '2', '88f2-c'] },
  markdownFile: { 'markdown file 3': ['file 3'], 'markdown Read me.md': ['Read me.md'] },
  fileDescription: { 'description link 3': ['link 3'] },
  form: {
    'form Add Timer  #0c1d-e': ['Add Timer ', '0c1d-e'],
    'form Made some progress Call #2\nand write #0c1d-e': ['Made some progress Call #2\nand write', '0c1d-e'],
  },
};

const ALL = Object.entries(KEPT).flatMap(([kind, keys]) =>
  Object.entries(keys).map(([key, parts]) => ({ kind: kind as UnsentKind, key, parts })),
);

test.each(ALL)('“$key” is made and read by its own kind alone', ({ kind, key, parts }) => {
  expect((placeOf as (...all: readonly string[]) => string)(kind, ...parts)).toBe(key);
  const readers = Object.keys(unsentKinds).filter((name) => partsAt(name as UnsentKind, key));
  expect(readers).toEqual([kind]);
  expect(partsAt(kind, key)).toEqual(parts);
  expect(describePlace(key)?.name).toBeTruthy();
});

test('only what is written in a conversation, or applied to an invoice, is the same in all companies', () => {
  const shared = ALL.filter(({ key }) => describePlace(key)!.isOfAnyCompany).map(({ kind }) => kind);
  expect(shared).toEqual([
    'appliedPart',
    'message',
    'messageWithoutRoom',
    'sentMessage',
    'editedMessage',
    'pendingFiles',
    'formattedMessage',
    'sentFormattedMessage',
  ]);
});
