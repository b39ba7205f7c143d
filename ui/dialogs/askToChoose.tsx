import { useId, useRef } from 'react';
import { Dialog } from './Dialog.tsx';
import { openDialog } from './openDialog.ts';

interface Question<Answer extends string> {
  readonly title: string;
  readonly message: string;
  /** What their buttons say, by answer; the last one is the usual one. */
  readonly answers: { readonly [answer in Answer]?: string };
  readonly cancelLabel?: string;
}

/** Asks which of several steps to take. Resolves to none when the person takes none of them. */
export async function askToChoose<Answer extends string>(question: Question<Answer>): Promise<Answer | undefined> {
  let chosen: Answer | undefined;
  await openDialog((close) => (
    <ChoiceDialog
      {...question}
      close={close}
      onChoose={(answer) => {
        chosen = answer as Answer;
        close();
      }}
    />
  ));
  return chosen;
}

interface ChoiceDialogProps extends Question<string> {
  readonly close: () => void;
  readonly onChoose: (answer: string) => void;
}

function ChoiceDialog({ title, message, answers, cancelLabel = 'Cancel', close, onChoose }: ChoiceDialogProps) {
  const textId = useId();
  const cancel = useRef<HTMLButtonElement>(null);
  const entries = Object.entries(answers).filter(([, label]) => label);
  return (
    <Dialog
      role="alertdialog"
      name={title}
      describedBy={textId}
      onClose={close}
      initialFocus={cancel} // the answer that changes nothing: Enter pressed too long does no harm
      className="w-96 px-5 pt-5 pb-4"
    >
      <div className="overflow-y-auto wrap-anywhere">
        <h2 className="text-16 font-semibold">{title}</h2>
        <p id={textId} className="mt-1 text-ink-2">
          {message}
        </p>
      </div>
      <div className="mt-4 flex shrink-0 flex-wrap justify-end gap-2">
        <button ref={cancel} type="button" className="tlm-btn btn-ghost" onClick={close}>
          {cancelLabel}
        </button>
        {entries.map(([answer, label], at) => (
          <button
            key={answer}
            type="button"
            className={`tlm-btn max-w-full ${at === entries.length - 1 ? 'btn-primary' : 'btn-secondary'}`}
            onClick={() => onChoose(answer)}
          >
            <span className="truncate">{label}</span>
          </button>
        ))}
      </div>
    </Dialog>
  );
}
