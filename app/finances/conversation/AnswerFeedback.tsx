import { useRef, useState } from 'react';
import { sendAnswerFeedback } from '#core/services/finances.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { useBusyFocus } from '#ui/overlay/useBusyFocus.ts';
import type { Exchange } from './exchange.ts';

interface AnswerFeedbackProps {
  readonly questionKey: Exchange['key'];
  readonly questionText: string;
}

type Step = 'idle' | 'open' | 'submitting' | 'error' | 'done';

/** Lets people say that an answer missed the point, and what they wanted to know. */
export function AnswerFeedback({ questionKey, questionText }: AnswerFeedbackProps) {
  const area = useRef<HTMLDivElement>(null);
  const [step, setStep] = useState<Step>('idle');
  const [wasOpen, setWasOpen] = useState(false);
  const [note, setNote] = useState('');
  const isSending = step === 'submitting';
  useBusyFocus(area, isSending);
  useUnsavedChangesGuard(note.trim() !== '' && ['open', 'error'].includes(step));

  async function send() {
    if (isSending) return;
    setStep('submitting');
    const answer = await sendAnswerFeedback({
      question_key: questionKey,
      question_text: questionText,
      note: note.trim(),
    });
    setStep(answer.success ? 'done' : 'error');
  }

  const cancel = () => {
    setWasOpen(true);
    setStep('idle');
  };

  return (
    <div
      ref={area}
      tabIndex={-1}
      className={`flex min-h-6 flex-wrap items-center gap-2 text-12 outline-none ${step === 'idle' ? '' : 'basis-full'}`}
    >
      {step === 'idle' && (
        <button
          ref={wasOpen ? takeFocus : undefined}
          type="button"
          className="tlm-target text-ink-3 hover:underline"
          onClick={() => setStep('open')}
        >
          This didn't answer my question
        </button>
      )}
      {step === 'done' && (
        <p role="status" className="text-success-ink">
          Thanks — logged. We'll use it to add missing finance answers.
        </p>
      )}
      {step !== 'idle' && step !== 'done' && (
        <>
          <TextInput
            size="sm"
            className="w-80 max-md:w-full"
            isFocused
            aria-label="What did you want to know?"
            placeholder="What did you want to know?"
            disabled={isSending}
            value={note}
            onChange={({ target }) => setNote(target.value)}
            onKeyDown={(event) => {
              if (event.key === 'Enter' && !event.shiftKey && !isComposing(event.nativeEvent)) void send();
            }}
          />
          <button type="button" className="tlm-btn btn-secondary" disabled={isSending} onClick={() => void send()}>
            {isSending ? 'Sending…' : 'Request this'}
          </button>
          <button type="button" className="tlm-btn btn-ghost" disabled={isSending} onClick={cancel}>
            Cancel
          </button>
          {step === 'error' && (
            <span role="alert" className="text-danger-ink">
              Couldn't send
            </span>
          )}
        </>
      )}
    </div>
  );
}
