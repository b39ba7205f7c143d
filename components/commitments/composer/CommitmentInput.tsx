import '../commitments.css';
import { ArrowUp, Check } from 'lucide-react';
import {
  type KeyboardEvent,
  type Ref,
  useContext,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useRef,
  useState,
} from 'react';
import { createCommitmentOnce } from '#core/commitments/createCommitmentOnce.ts';
import { linkFields } from '#core/commitments/linkFields.ts';
import { changeCommitment, listCommitment } from '#core/commitments/openCommitments.ts';
import { daysUntil } from '#core/lib/time.ts';
import type { Commitment } from '#core/records/planning.ts';
import type { CommitmentPreFill } from '#core/store/state.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { MentionInput } from '#ui/mentions/MentionInput.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastSuccess } from '#ui/toasts/toasts.ts';
import { CommitmentTools } from './CommitmentTools.tsx';
import { insertToken, placeOfLink, toPieces } from './composerText.ts';
import { useSuggestions } from './useSuggestions.tsx';
import { useWrittenCommitment, type Written, writtenPlace, writtenSince } from './useWrittenCommitment.ts';

interface CommitmentInputProps {
  readonly ref?: Ref<{ readonly focus: () => void }>;
  /** Where it stands ("drawer", "task 7"): what was written there and not sent is found there again. */
  readonly place: string;
  readonly onCreated?: (commitment: Commitment) => void;
  readonly onUpdated?: (commitment: Commitment) => void;
  /** To edit; else a new one is written. */
  readonly existingCommitment?: Commitment | null;
  /** What the commitment is about. Added once for each record. */
  readonly preFill?: Partial<CommitmentPreFill> | null | undefined;
  readonly onPreFillApplied?: () => void;
  readonly showShortcutHint?: boolean;
  /** Takes the focus at first. */
  readonly isFocused?: boolean;
  readonly placeholder?: string;
}

/** The one place where commitments are written and edited. The store's open ones follow by themselves. */
export function CommitmentInput(props: CommitmentInputProps) {
  return <Composer key={props.existingCommitment?.id ?? 'new'} {...props} />;
}

function Composer({
  ref,
  place,
  onCreated,
  onUpdated,
  existingCommitment: existing = null,
  preFill,
  onPreFillApplied,
  showShortcutHint = false,
  isFocused = false,
  placeholder = 'Type commitment... @person :project ;client #task !date',
}: CommitmentInputProps) {
  const store = useContext(StoreContext)!;
  const box = useRef<HTMLDivElement>(null);
  const field = useRef<HTMLInputElement>(null);
  const wasFocused = useRef(false);
  const focus = () => field.current?.focus();
  useImperativeHandle(ref, () => ({ focus }), []);
  const {
    text,
    due,
    now,
    change,
    preFill: fill,
    sent,
    endSent,
  } = useWrittenCommitment(writtenPlace(existing, place), existing);
  const suggestions = useSuggestions();
  const [isSending, setIsSending] = useState(false);
  /** What the field said at each Enter that has no answer yet: the next commitment is often written before it comes. */
  const waiting = useRef<readonly Written[]>([]);

  /** Leads to the end of the text. */
  const goOn = () => {
    focus();
    field.current?.setSelectionRange(field.current.value.length, field.current.value.length);
  };
  useEffect(() => {
    if (!isFocused) return;
    goOn(); // whoever types at once loses no letter
    const timer = setTimeout(goOn, 50);
    return () => clearTimeout(timer);
  }, [isFocused]);

  const applyPreFill = useEffectEvent((about: Partial<CommitmentPreFill>) => {
    fill(about);
    onPreFillApplied?.();
  });
  useEffect(() => {
    if (!preFill) return;
    applyPreFill(preFill);
    focus(); // whoever types at once loses no letter
    setTimeout(goOn, 200); // also when the holder has taken the record away by then
  }, [preFill]);

  /** Whether the server has taken it. */
  const sendOne = async (written: Written) => {
    const description = written.text.trim();
    const fields = { description, ...linkFields(description, existing?.description), due_date: written.due || null };
    const answer = existing
      ? await changeCommitment(store, existing.id, fields)
      : (await createCommitmentOnce(store, fields, sent)).answer;
    if (!answer.success) {
      if (now().text === `${written.text}\n`) change({ text: written.text });
      toastFailure(answer, existing ? 'Failed to update commitment' : 'Failed to add commitment');
      return false;
    }
    const { commitment } = answer;
    endSent(written);
    toastSuccess(existing ? 'Commitment updated' : 'Commitment added');
    if (existing) {
      onUpdated?.(commitment);
      return true;
    }
    const focused = document.activeElement;
    if (focused === document.body || box.current?.contains(focused)) focus(); // else the person writes elsewhere by now
    const isKnown = store.now().openCommitments?.some(({ id }) => id === commitment.id);
    listCommitment(store, commitment);
    if (!isKnown && (daysUntil(commitment.due_date) ?? 1) <= 0)
      store.setItemFn('commitmentsDueTodayCount', (count) => count + 1);
    onCreated?.(commitment);
    return true;
  };

  const send = async () => {
    const written = { text: existing ? text : text.trimEnd(), due };
    const isFirst = waiting.current.length === 0;
    if (!text.trim() || (!isFirst && (existing || written.text === waiting.current.at(-1)!.text))) return;
    if (!existing) change({ text: `${written.text}\n` }); // the next one begins on a line of its own
    waiting.current = [...waiting.current, written];
    if (!isFirst) return;
    setIsSending(true);
    while (waiting.current[0] && (await sendOne(waiting.current[0]))) {
      const [first, ...others] = waiting.current;
      waiting.current = others.map((next) => writtenSince(next, first!));
    }
    waiting.current = [];
    setIsSending(false);
  };

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' || event.shiftKey) return;
    event.preventDefault();
    event.stopPropagation();
    void send();
  };

  const link = (token: string) => {
    const input = field.current!;
    const selection = { start: input.selectionStart ?? 0, end: input.selectionEnd ?? 0 };
    const { start, end } = placeOfLink(text, selection);
    focus();
    input.setSelectionRange(start, end); // the caret follows the text that changes before it
    change({ text: insertToken(text, token, start, end) });
  };

  const sendLabel = existing ? 'Save changes (Enter)' : 'Add commitment (Enter)';
  const SendIcon = existing ? Check : ArrowUp;
  return (
    <div>
      <div ref={box} className="tlm-commitment-box">
        <CommitmentTools
          due={due}
          onDue={(date) => {
            focus(); // Enter then sends
            change({ due: date });
          }}
          onLink={link}
        />
        <div className="flex items-end gap-2 pr-2 pb-2 pl-3">
          <MentionInput
            {...suggestions}
            ref={field}
            aria-label="Commitment"
            className="tlm-scrollbar max-h-40 min-h-11 flex-1 overflow-y-auto text-13 leading-[22px]"
            placeholder={placeholder}
            pieces={toPieces(text.replace(/\r\n?/g, '\n'))}
            onType={(typed) => change({ text: typed })}
            onKeyDown={onKeyDown}
            onFocus={() => {
              if (wasFocused.current) return;
              wasFocused.current = true;
              goOn(); // browsers begin before a text that was there already; a click still goes where it points
            }}
          />
          <HoverTooltip text={sendLabel} className="inline-flex">
            <button
              type="button"
              className="tlm-btn btn-primary btn-icon btn-sm"
              aria-label={sendLabel}
              disabled={isSending || !text.trim()}
              onClick={() => void send()}
            >
              <SendIcon className="tlm-i tlm-i-14" />
            </button>
          </HoverTooltip>
        </div>
      </div>
      <p className="mt-1.5 text-11 text-ink-3">
        @person :project ;client #task !date{showShortcutHint && ' · Cmd+Shift+K'}
      </p>
    </div>
  );
}
