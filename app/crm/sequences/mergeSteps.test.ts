/*
 * Runs mergeSteps through a table of cases that all begin from the same three steps. Each case
 * gives the rows in the editor, the server's list and, for some, what was sent in between. The
 * merged steps are then written as one string, so that a single comparison covers ids, order,
 * labels and bodies. Clashes are compared by their paths, and a case that names none expects none.
 */
import { expect, test } from 'vitest';
import type { CadenceStep } from '#core/records/lead.ts';
import { sampleCadenceStep } from '#testing/samples/lead.ts';
import { mergeSteps, type StepRow, toRow } from './mergeSteps.ts';

/**
 * Days count from 1 here but `day_offset` counts from 0, so `step(3, 5)` has the offset 4.
 * `fields` is spread last and can replace any of it.
 */
const step = (id: number, day: number, fields?: Partial<CadenceStep>) =>
  sampleCadenceStep({ id, day_offset: day - 1, ...fields });
/** Without an id yet. */
const added = (key: string, day: number, fields?: Partial<CadenceStep>): StepRow => {
  // The id 0 is there just to be taken out again: mergeSteps knows a new step by its missing id.
  // The key doubles as the label, which is how 'New' gets into the expected strings.
  const { id: _none, ...fresh } = step(0, day, { label: key, ...fields });
  return { ...fresh, subject: '', voicemail_body: '', key };
};

/**
 * Steps 1 and 2 share a day, so sorting by day leaves their order open and a case can swap them.
 */
const BASE = [step(1, 1), step(2, 1), step(3, 5)];
/**
 * The arrow function matters: given to `map` directly, `toRow` would get the index as its key.
 * This way the keys are '1', '2' and '3'.
 */
const [ONE, TWO, THREE] = BASE.map((one) => toRow(one)) as [StepRow, StepRow, StepRow];
const NEW = added('New', 1);

interface Case {
  readonly mine: readonly StepRow[];
  readonly theirs: readonly CadenceStep[];
  readonly sent?: readonly StepRow[];
  /**
   * Counts just together with `sent`. Without it a new step is recognised by equal content alone;
   * with it 'a  b ' may also come back from the server as 'a b'.
   */
  readonly isStored?: true;
  /** Ids with labels, and texts where they differ from the first one. */
  readonly steps: string;
  /**
   * The path of the clash, joined by blanks. In 'steps 1 body' the 1 belongs to the step with that
   * id, which stands at index 0.
   */
  readonly clash?: string;
}

/**
 * A change outlives a removal on the other side, whichever side made it. In the case of the stored
 * step without an answer, the server already has 'First', so that counts as the common start and
 * 'Second' as a change of one side: no clash. Step 9 has the content of the new row, which
 * therefore takes over the id 9.
 */
const CASES: Readonly<Record<string, Case>> = {
  'nothing has changed': { mine: [ONE, TWO, THREE], theirs: BASE, steps: '1 2 3' },
  'each has changed another field of a step': {
    mine: [ONE, { ...TWO, body: 'Mine' }, THREE],
    theirs: [step(1, 1), step(2, 1, { label: 'Theirs' }), step(3, 5)],
    steps: '1 2:Theirs:Mine 3',
  },
  'both have changed one text': {
    mine: [{ ...ONE, body: 'Mine' }, TWO, THREE],
    theirs: [step(1, 1, { body: 'Theirs' }), step(2, 1), step(3, 5)],
    steps: '1:Step 1:Mine 2 3',
    clash: 'steps 1 body',
  },
  'each has added a step': {
    mine: [ONE, NEW, TWO, THREE],
    theirs: [step(1, 1), step(2, 1), step(4, 2), step(3, 5)],
    steps: '1 New 2 4 3',
  },
  'each has removed a step': { mine: [TWO, THREE], theirs: [step(1, 1), step(3, 5)], steps: '3' },
  'they have removed what was changed here': {
    mine: [{ ...ONE, body: 'Mine' }, TWO, THREE],
    theirs: [step(2, 1), step(3, 5)],
    steps: '1:Step 1:Mine 2 3',
  },
  'they have changed what was removed here': {
    mine: [ONE, THREE],
    theirs: [step(1, 1), step(2, 1, { body: 'Theirs' }), step(3, 5)],
    steps: '1 2:Step 2:Theirs 3',
  },
  'they have changed the order, and a text was changed here': {
    mine: [ONE, { ...TWO, body: 'Mine' }, NEW, THREE],
    theirs: [step(2, 1), step(1, 1), step(3, 5)],
    steps: '2:Step 2:Mine New 1 3',
  },
  'the order was changed here, and they have added a step': {
    mine: [TWO, ONE, THREE],
    theirs: [step(1, 1), step(4, 1), step(2, 1), step(3, 5)],
    steps: '2 1 4 3',
  },
  'a step without an answer was stored, and written on': {
    mine: [{ ...ONE, body: 'Second' }, TWO, { ...NEW, body: 'Written on' }, THREE],
    sent: [{ ...ONE, body: 'First' }, TWO, NEW, THREE],
    theirs: [step(1, 1, { body: 'First' }), step(2, 1), step(9, 1, { label: 'New' }), step(3, 5)],
    steps: '1:Step 1:Second 2 9:New:Written on 3',
  },
  'a save without an answer was not stored': {
    mine: [{ ...ONE, body: 'Second' }, TWO, NEW, THREE],
    sent: [{ ...ONE, body: 'First' }, TWO, NEW, THREE],
    theirs: BASE,
    steps: '1:Step 1:Second 2 New 3',
  },
  'a new step was written on while it was saved': {
    mine: [ONE, TWO, { ...NEW, body: 'Written on' }, THREE],
    sent: [ONE, TWO, NEW, THREE],
    isStored: true,
    theirs: [step(1, 1), step(2, 1), step(9, 1, { label: 'New' }), step(3, 5)],
    steps: '1 2 9:New:Written on 3',
  },
  'a stored step was removed since, and another one put back': {
    mine: [ONE, TWO, THREE],
    sent: [ONE, NEW, THREE],
    isStored: true,
    theirs: [step(1, 1), step(9, 1, { label: 'New' }), step(3, 5)],
    steps: '1 2 3',
  },
  'the server writes a new text in its own way': {
    mine: [ONE, TWO, added('New', 1, { body: 'a  b ' }), THREE],
    sent: [ONE, TWO, added('New', 1, { body: 'a  b ' }), THREE],
    isStored: true,
    theirs: [step(1, 1), step(2, 1), step(9, 1, { label: 'New', body: 'a b' }), step(3, 5)],
    steps: '1 2 9:New:a b 3',
  },
  'a blank is being typed': {
    mine: [{ ...ONE, body: 'Hi {name} ' }, TWO, THREE],
    theirs: BASE,
    steps: '1:Step 1:Hi {name}  2 3',
  },
};

test.each(Object.entries(CASES))('%s', (_, { mine, theirs, sent, isStored = false, steps, clash = '' }) => {
  const merged = mergeSteps({
    base: BASE.map((one) => toRow(one)),
    mine,
    theirs,
    sent: sent && { steps: sent, isStored },
  });
  // One word for each step: the bare id, or the label while there is no id, as long as label and
  // body are the usual ones. Otherwise all three are joined, as in '2:Theirs:Mine'. Blanks in a
  // body stay, so one typed at its end shows up as two in a row.
  const words = merged.steps.map(({ id, label, body }) => {
    const isPlain = body === 'Hi {name}' && label === (id ? `Step ${id}` : 'New');
    return isPlain ? (id ?? label) : [id, label, body].join(':');
  });
  expect(words.join(' ')).toBe(steps);
  expect(merged.clashes.map(({ path }) => path.join(' ')).join()).toBe(clash);
});
