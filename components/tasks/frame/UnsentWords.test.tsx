/*
 * Checks that unsent texts kept under differently formed places are found by the id of their task
 * and shown in the order they were kept. Fields are expected as not saved, chat and forms as not
 * sent.
 */
import { render, screen } from '@testing-library/react';
import { expect, test } from 'vitest';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { UnsentWords } from './UnsentWords.tsx';

/** As an earlier version has kept them. */
const KEPT = {
  'task a1 detail': '<p>How it <b>goes</b></p>',
  'task a1 title': 'Is a < b?',
  'task a1 new subtask': 'First step',
  'task a1 subtask b2': 'Second step',
  'chat task a1': 'Who knows?',
  'message task a1 c3': 'On its way',
  'formatted chat task a1 7 sending c4': '<p>In bold</p>',
  'form New note a1 #d5': 'New note: Keys',
  'task a11 title': 'Of another task',
};

test('all words on a task that is gone stand there, each as people wrote it', () => {
  // Nine texts are kept and eight expected: a11 merely begins with a1, so ids must match whole.
  // Markup goes from formatted texts, while the plain title keeps its "<".
  for (const [place, text] of Object.entries(KEPT)) unsentTexts.keep(place, { text });
  render(<UnsentWords subjectId="a1" />);
  expect(screen.getAllByText(/^Not /).map(({ textContent }) => textContent)).toEqual([
    'Not saved: “How it goes”',
    'Not saved: “Is a < b?”',
    'Not saved: “First step”',
    'Not saved: “Second step”',
    'Not sent: “Who knows?”',
    'Not sent: “On its way”',
    'Not sent: “In bold”',
    'Not sent: “New note: Keys”',
  ]);
});
