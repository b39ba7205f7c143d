/*
 * Puts the switch for automatic e-mails above the steps of one sequence, or a notice with a retry
 * where no readable steps have come yet.
 */
import { useState } from 'react';
import type { Cadence } from '#core/records/lead.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { AutomaticEmails } from './AutomaticEmails.tsx';
import { UNREADABLE } from './savedSteps.ts';
import { StepsEditor } from './StepsEditor.tsx';

interface SequenceEditorProps {
  readonly sequence: Cadence;
  readonly reload: () => Promise<void>;
}

export function SequenceEditor({ sequence, reload }: SequenceEditorProps) {
  // Keeps the last steps that could be read. Setting state during rendering makes React render
  // again at once; the comparison by identity stops this, as both are then the same array.
  const [steps, setSteps] = useState(sequence.steps);
  // A later list that can't be read must not take away what is being typed.
  if (sequence.steps && sequence.steps !== steps) setSteps(sequence.steps);
  return (
    <div className="@container">
      <AutomaticEmails sequence={sequence} reload={reload} />
      {steps ? (
        <StepsEditor sequence={sequence} steps={steps} reload={reload} />
      ) : (
        <FailureNotice onRetry={reload}>{UNREADABLE}</FailureNotice>
      )}
    </div>
  );
}
