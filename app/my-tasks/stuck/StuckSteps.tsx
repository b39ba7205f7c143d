import { readDay } from '#core/lib/time.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import type { StuckItem } from './stuckLists.ts';

export type Step = 'notice' | 'pick' | 'stuck' | 'next';

/** The button that led here is gone. */
const takeFocus = (button: HTMLButtonElement | null) => button?.focus({ preventScroll: true });

interface NoticeProps {
  /** How many things keep slipping. */
  readonly count: number;
  readonly onGoTo: (step: Step) => void;
}

export function Notice({ count, onGoTo }: NoticeProps) {
  return (
    <>
      {count > 0 ? (
        <p>
          <b className="font-semibold">{count}</b> {count === 1 ? 'thing has' : 'things have'} been planned for a day
          that passed without getting finished.
        </p>
      ) : (
        <p>Nothing on your list is obviously stuck. Still worth picking one thing to move.</p>
      )}
      <p className="text-ink-2">Pick one. You can close this at any point.</p>
      <div className="grid gap-2">
        <button ref={takeFocus} type="button" className="tlm-btn btn-primary btn-lg" onClick={() => onGoTo('pick')}>
          Pick something for a quick win
        </button>
        {count > 0 && (
          <button type="button" className="tlm-btn btn-secondary btn-lg" onClick={() => onGoTo('stuck')}>
            Name the one I'm most stuck on
          </button>
        )}
      </div>
    </>
  );
}

interface StuckChoiceProps {
  readonly question: string;
  readonly items: readonly StuckItem[];
  readonly emptyText: string;
  readonly onChoose: (item: StuckItem) => void;
}

export function StuckChoice({ question, items, emptyText, onChoose }: StuckChoiceProps) {
  if (items.length === 0) return <p className="text-ink-2">{emptyText}</p>;
  return (
    <>
      <p>{question}</p>
      <ul className="grid gap-1">
        {items.map((item, at) => (
          <li key={item.id}>
            <button
              ref={at === 0 ? takeFocus : undefined}
              type="button"
              className="w-full rounded-control border border-line px-3 py-2 text-left hover:bg-fill"
              onClick={() => onChoose(item)}
            >
              <span className="block font-medium">
                {item.kind === 'commitment' && (
                  <small className="mr-2 text-11 font-normal text-ink-3">Commitment</small>
                )}
                {item.title}
              </span>
              <span className="block text-11 text-ink-3">{historyOf(item)}</span>
            </button>
          </li>
        ))}
      </ul>
    </>
  );
}

const historyOf = ({ slips, due }: StuckItem) =>
  [slips > 1 && `planned and passed ${slips} times`, due && `due ${readDay(due)!.format('MMM D')}`]
    .filter(Boolean)
    .join(' · ');

interface NextStepProps {
  /** Of what was chosen. */
  readonly title: string;
  readonly text: string;
  readonly onChange: (text: string) => void;
}

export function NextStep({ title, text, onChange }: NextStepProps) {
  return (
    <>
      <p className="font-semibold">{title}</p>
      <label className="grid gap-2">
        Do you know the next step? One concrete thing — the smallest move that would count as progress.
        <TextInput
          isFocused
          placeholder="e.g. Send the draft to Tamsel"
          value={text}
          onChange={({ target }) => onChange(target.value)}
        />
      </label>
      <p className="text-12 text-ink-3">Leave it blank if you don't. Putting it on today is still worth doing.</p>
    </>
  );
}
