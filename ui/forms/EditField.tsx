import {
  useEffect,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
  useState,
  type FocusEvent,
  type KeyboardEvent,
  type ReactNode,
} from 'react';
import { typedText } from '#core/session/typedText.ts';
import { askToDiscard } from '../dialogs/askToDiscard.ts';
import { useHeldWindow } from '../hooks/useHeldWindow.ts';
import { isComposing } from '../keyboard/isComposing.ts';
import { Spinner } from '../loading/Spinner.tsx';
import { holds } from '../overlay/openers.ts';
import { toastError } from '../toasts/toasts.ts';
import { FieldError } from './FieldError.tsx';
import { noticeOf, type Refusal } from './refusal.ts';
import { useSubmission } from './useSubmission.ts';

/** What can be edited in its place. */
export interface Editable<Value> {
  /** What it is, for people who don't see the column or the line that it stands in. */
  readonly label: string;
  readonly value: Value;
  /** The value as it is shown, and as it stands in the field at first. */
  readonly text: string;
  /** The value of a typed text; undefined or NaN when it can't be read, which restores the old one. */
  readonly read: (text: string) => Value | undefined;
  /** Why a typed text can't be taken. The field says it, and the text stays. */
  readonly findError?: (text: string) => string | undefined;
  /** Resolves to why it was refused, else to nothing. The field says it. `from` is what the person typed over. */
  readonly save: (value: Value, from: Value) => Promise<Refusal | void>;
  /** Where a typed text is kept until it is saved, whatever becomes of the page. None for what is soon typed again. */
  readonly place?: string;
  /** Gets what is typed at each key, and the former text when that is given up: for who keeps it elsewhere. */
  readonly onType?: (text: string) => void;
  /** What it says of a refusal without a reason. */
  readonly failureText?: string;
  /** Stands there while there is no text. */
  readonly placeholder?: string;
  /** Draws a field of another kind than a line of text. What it opens, such as a picker, belongs to it. */
  readonly children?: (text: string, onText: (text: string) => void) => ReactNode;
}

interface EditFieldProps<Value> extends Editable<Value> {
  /** Told whether the focus was still in the field, which is over now. */
  readonly onClose: (hadFocus: boolean) => void;
}

/**
 * The open field of something that is edited in its place. Enter and leaving it save what has changed, Escape restores.
 * After a refusal it stays open with its text, to be tried again.
 */
export function EditField<Value>({
  label,
  value,
  text,
  read,
  findError,
  save,
  place,
  onType,
  failureText = "This couldn't be saved. Try again.",
  placeholder,
  onClose,
  children,
}: EditFieldProps<Value>) {
  const area = useRef<HTMLDivElement>(null);
  const errorId = useId();
  const [first, setFirst] = useState<string | undefined>(text); // it may change meanwhile, by somebody else
  const [former] = useState(text);
  const seen = useRef(value);
  const [typed, setTyped] = useState(text);
  const { running, run, notice } = useSubmission(area, failureText);
  const isSaving = running !== undefined;
  const onText = (next: string) => {
    if (isSaving) return;
    setTyped(next);
    if (place) typedText.type(place, next, text);
    onType?.(next);
  };
  const isOver = useRef(false);
  const isAsking = useRef(false); // what refuses it may take the field away as well, before that is drawn
  const isGone = useRef(false);
  const refused = useRef<{ readonly typed: string; readonly refusal: Refusal }>(undefined);
  const isAsked = useRef(false); // whether what is typed may be lost: the question takes the focus
  useLayoutEffect(() => {
    const field = area.current!.querySelector<HTMLElement>('input, textarea, select, button')!;
    field.focus({ preventScroll: true });
    if (field instanceof HTMLInputElement) field.select();
    // Whole sentences aren't replaced by the first key.
    if (field instanceof HTMLTextAreaElement) field.setSelectionRange(field.value.length, field.value.length);
  }, []);

  const close = () => {
    isOver.current = true;
    if (place) typedText.forget(place);
    if (!isGone.current) onClose(isAsked.current || (area.current?.contains(document.activeElement) ?? false));
  };
  const giveUp = () => {
    onType?.(former);
    close();
  };
  const askToGiveUp = () => {
    isAsked.current = true;
    askToDiscard({ onConfirm: giveUp, onCancel: () => void (isAsked.current = false) });
  };
  /** The field is gone: what was typed stands nowhere else. */
  const tellElsewhere = (refusal: Refusal) => {
    if (place && refusal.authExpired) return; // it is saved once they have signed in again
    if (place && !refusal.signedOut) typedText.forget(place);
    const reason = noticeOf(refusal.authExpired ? {} : refusal, [], failureText);
    if (reason) toastError(`${reason} You typed there: “${typed}”`, { autoClose: false });
  };
  const finish = () => {
    if (isAsking.current || isOver.current) return;
    // Asked again, the server would say the same.
    if (isGone.current && refused.current?.typed === typed) return tellElsewhere(refused.current.refusal);
    if (typed === first) return close();
    const error = findError?.(typed);
    const next = read(typed);
    if (!error && (next === undefined || Number.isNaN(next) || next === value)) return close();
    void run('save', async () => {
      isAsking.current = true;
      const sent = error ? Promise.resolve({ message: error }) : save(next!, seen.current);
      const refusal: Refusal | void = await sent.finally(() => (isAsking.current = false));
      if (!refusal) close();
      else if (isGone.current) tellElsewhere(refusal);
      else if (Number(refusal.status) < 500) refused.current = { typed, refusal };
      if (refusal && 'presentValue' in refusal) {
        seen.current = refusal.presentValue as Value;
        setFirst(undefined); // also the former text would replace it
      }
      return refusal;
    });
  };

  const leave = useEffectEvent(finish);
  useEffect(() => {
    isGone.current = false;
    return () => {
      isGone.current = true;
      leave(); // a key may lead to another page
    };
  }, []);
  useHeldWindow(typed !== first);

  const onBlur = ({ currentTarget, target, relatedTarget }: FocusEvent) => {
    // Who changes to another window has not left the field.
    const isWithin = [relatedTarget, document.activeElement].some((next) => holds(currentTarget, next as Element));
    const isInPicker = !relatedTarget && !currentTarget.contains(target); // a press beside its options
    if (!isWithin && !isInPicker && !isAsked.current) finish();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const isOfPicker = !event.currentTarget.contains(event.target as Element);
    if (isOfPicker || isComposing(event.nativeEvent)) return;
    const isEnter = event.key === 'Enter' && event.target instanceof HTMLInputElement; // elsewhere it has a use already
    if (!isEnter && event.key !== 'Escape') return;
    event.preventDefault();
    event.stopPropagation(); // the dialog or drawer around it stays
    if (isEnter) void (event.repeat || finish());
    else if (!isSaving) {
      // Whole sentences aren't lost by one key.
      if (typed !== former && event.target instanceof HTMLTextAreaElement) askToGiveUp();
      else giveUp();
    }
  };

  return (
    // oxlint-disable-next-line jsx-a11y/no-static-element-interactions -- it hears what is done in the field
    <div ref={area} data-edit-field aria-busy={isSaving} onBlur={onBlur} onKeyDown={onKeyDown}>
      <div className="flex items-center gap-1">
        {children?.(typed, onText) ?? (
          <input
            className="tlm-quiet-input"
            aria-label={label}
            aria-invalid={notice !== undefined}
            aria-describedby={notice && errorId}
            placeholder={placeholder}
            value={typed}
            onChange={(event) => onText(event.target.value)}
          />
        )}
        {isSaving && <Spinner />}
      </div>
      <div role="alert" className="whitespace-normal">
        <FieldError id={errorId} text={notice} />
      </div>
    </div>
  );
}
