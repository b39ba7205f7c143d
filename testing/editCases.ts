import { act, waitFor } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { ServiceResult } from '#core/records/result.ts';
import { startSession } from '#core/session/session.ts';
import { sampleUserData } from './samples/person.ts';

const CHANGES = ['first', 'second', 'theirs'] as const;
/** What can be changed of a record in a case: two things by the person, another one by a colleague. */
export type Change = (typeof CHANGES)[number];

/** The server of a case. It answers a save when the case says so, and everything else at once unless loads are held. */
export interface EditServer {
  /** What it has by now. */
  readonly has: ReadonlySet<Change>;
  /** For the mocked request that makes a change. `answer` is made once the server has it. */
  readonly save: <Answer extends object>(change: Change, answer: () => Answer) => Promise<ServiceResult<Answer>>;
  /** For the mocked request that loads. `answer` is made when it begins. */
  readonly load: <Answer extends object>(answer: () => Answer) => Promise<ServiceResult<Answer>>;
}

/** What shows records of one kind, drawn for a server whose requests are mocked. */
export interface EditScreen {
  readonly isInView: (change: Change) => boolean;
  /** Makes one of the person's own changes. */
  readonly change: (change: 'first' | 'second') => unknown;
  /** Delivers what the live connection says of the colleague's change. */
  readonly tell: () => void;
  /** Asks the server anew, as when somebody comes back to the window. */
  readonly load: () => unknown;
}

const { setImmediate } = globalThis; // the real one, though a test stops the clock

const REPLIES = {
  refuse: { success: false, status: 422, message: 'Not now.' },
  'refuse with HTTP 200': { success: false, status: 200, message: 'Not now.' },
  lose: { success: false },
} as const;

type Step =
  | 'first'
  | 'second'
  | 'tell'
  | 'load'
  | 'begin load'
  | 'end load'
  | 'accept'
  | 'sign out'
  | keyof typeof REPLIES;

/** Each step with what is in view after it; nothing where kinds differ. */
const CASES: readonly (readonly [string, readonly (readonly [Step, string?])[]])[] = [
  [
    'the first of two is refused',
    [
      ['first', 'first'],
      ['second', 'first second'],
      ['refuse', 'second'],
      ['accept', 'second'],
      ['load', 'second'],
    ],
  ],
  [
    'the first of two is refused with HTTP 200',
    [
      ['first'],
      ['second', 'first second'],
      ['refuse with HTTP 200', 'second'],
      ['accept', 'second'],
      ['load', 'second'],
    ],
  ],
  ['an answer is lost', [['first', 'first'], ['lose'], ['load', 'first']]],
  [
    'an event comes in between',
    [['first'], ['tell', 'first theirs'], ['accept', 'first theirs'], ['load', 'first theirs']],
  ],
  ['a load began before', [['begin load'], ['first'], ['accept', 'first'], ['end load', 'first'], ['load', 'first']]],
  ['somebody else signs in', [['first'], ['second', 'first second'], ['sign out', ''], ['accept', '']]],
];

/** Runs the cases that hold for every kind of record whose changes show before the server has answered. */
export function testEdits(open: (server: EditServer) => EditScreen | Promise<EditScreen>): void {
  test.each(CASES)('%s', async (_, steps) => {
    startSession(sampleUserData({ user_id: 1 }));
    const has = new Set<Change>();
    const saves: ((reply: 'accept' | keyof typeof REPLIES) => void)[] = [];
    let heldLoads: (() => void)[] | undefined;
    let sent = 0;
    const screen = await open({
      has,
      save: (change, answer) =>
        new Promise((resolve) => {
          sent++;
          saves.push((reply) => {
            if (reply === 'accept' || reply === 'lose') has.add(change);
            resolve(
              reply === 'accept'
                ? ({ success: true, ...answer() } as ServiceResult<ReturnType<typeof answer>>)
                : REPLIES[reply],
            );
          });
        }),
      load: (answer) => {
        const loaded = { success: true, ...answer() } as ServiceResult<ReturnType<typeof answer>>;
        return new Promise((resolve) => (heldLoads ? heldLoads.push(() => resolve(loaded)) : resolve(loaded)));
      },
    });

    async function take(step: Step) {
      switch (step) {
        case 'first':
        case 'second':
          return void screen.change(step);
        case 'tell':
          has.add('theirs');
          return screen.tell();
        case 'load':
          return void screen.load();
        case 'begin load':
          heldLoads = [];
          return void screen.load();
        case 'end load':
          heldLoads!.forEach((end) => end());
          return void (heldLoads = undefined);
        case 'sign out':
          return startSession(sampleUserData({ user_id: 2 }));
        default:
          await waitFor(() => expect(saves).not.toEqual([]));
          saves.shift()!(step);
      }
    }
    for (const [step, inView] of steps) {
      await act(async () => {
        await take(step);
        await new Promise((next) => void setImmediate(next));
      });
      if (inView !== undefined)
        await waitFor(() => expect(CHANGES.filter(screen.isInView).join(' '), `after "${step}"`).toBe(inView));
    }
    if (steps.some(([step]) => step === 'sign out')) expect(sent, 'the second must not go out').toBe(1);
  });
}
