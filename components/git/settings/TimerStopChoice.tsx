/*
 * Offers the behaviors at the stop of a timer as radio buttons and saves a choice at once, without
 * a submit button. A click asks the desktop program first, and the selection moves only when that
 * has succeeded.
 */
import { useState } from 'react';
import { desktopBridge } from '#core/desktop/desktopBridge.ts';
import type { TimerStopBehavior } from '#core/desktop/git.ts';
import { DescribedChoice } from '#ui/forms/DescribedChoice.tsx';
import { RadioInput } from '#ui/forms/RadioInput.tsx';
import { saveInDesktop } from './saveInDesktop.ts';

/**
 * The first item of each entry is the value sent to the desktop program; the ids of the radio
 * button and its description are built from it, too.
 */
const CHOICES: readonly (readonly [TimerStopBehavior, title: string, description: string])[] = [
  ['prompt', 'Prompt (Default)', 'Show dialog to enter commit message or skip'],
  [
    'auto-commit',
    'Auto-commit',
    'Automatically commit all changes with "WIP: [task title]" message (no prompt). New files that may hold secrets are left out.',
  ],
  ['leave-as-is', 'Leave as-is', 'Never commit changes automatically, leave them uncommitted'],
];

/** What becomes of changed files when a timer stops; kept as soon as it is chosen. */
export function TimerStopChoice({ behavior }: { readonly behavior: TimerStopBehavior }) {
  const [chosen, setChosen] = useState(behavior);

  async function choose(next: TimerStopBehavior) {
    // Without the desktop program, or with one that lacks this call, the request is undefined;
    // saveInDesktop then answers false without a message.
    const isSaved = await saveInDesktop(desktopBridge()?.gitSetTimerStopBehavior?.(next), 'Timer stop behavior saved!');
    // A refused choice leaves the former button checked, so the screen keeps showing what is
    // stored.
    if (isSaved) setChosen(next);
  }

  return (
    <fieldset>
      <legend className="input-label">Timer Stop Behavior (for projects with Git integration)</legend>
      {CHOICES.map(([value, title, description]) => (
        <DescribedChoice key={value} id={`timer_stop_${value}`} title={title} description={description}>
          <RadioInput
            id={`timer_stop_${value}`}
            aria-describedby={`timer_stop_${value}_text`}
            name="timer_stop"
            checked={value === chosen}
            onChange={() => void choose(value)}
          />
        </DescribedChoice>
      ))}
    </fieldset>
  );
}
