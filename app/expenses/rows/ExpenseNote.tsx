/*
 * Edits the note of an expense in place and saves it when the field is left. Typed words live in
 * typedText under the place of this note, not in the component, so they outlast the row and are
 * shown in preference to the stored note. Enter and Escape both leave the field by a blur, which
 * leads to save. From there an answer can reload the list, mark the field as refused or open the
 * dialog for two versions.
 */
import { type KeyboardEvent, useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react';
import { dropGoneNote } from '#core/expenses/dropGoneNote.ts';
import { reloadExpenses } from '#core/expenses/expenseLists.ts';
import { placeOfNote, saveExpenseNote } from '#core/expenses/saveExpenseNote.ts';
import type { Expense } from '#core/records/expense.ts';
import { typedText } from '#core/session/typedText.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { isComposing } from '#ui/keyboard/isComposing.ts';
import { rowLabel } from '#ui/lists/rowLabel.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { askWhichNote } from './askWhichNote.tsx';

/**
 * What an expense was for, saved on leaving the field, above what the bank says. Where neither is known, its vendor is
 * named. Refused words stay in the field.
 */
export function ExpenseNote({ expense }: { readonly expense: Expense }) {
  const { id, notes, bank_description, vendor, report_at } = expense;
  const place = placeOfNote(id);
  const stored = notes ?? '';
  // The vendor stands in only if there is neither a bank text nor a note, and a note of mere
  // blanks counts as none.
  const smallPrint = bank_description || (!stored.trim() && vendor);
  // The snapshot is the text and not the entry around it: strings compare by value, so typing in
  // another row doesn't render this one.
  const typed = useSyncExternalStore(unsentTexts.subscribe, () => typedText.read(place)?.text);
  const isOverrun = useSyncExternalStore(unsentTexts.subscribe, () => typedText.isOverrun(place, stored));
  const [isRefused, setIsRefused] = useState(false);
  // True from a keystroke until the next save starts. It tells an unmounting row whether there is
  // anything left to save.
  const isEditing = useRef(false);

  // The function has a name so that it can run itself again once the person has settled a
  // conflict.
  const save = useSteadyCallback(async function saveNote(): Promise<void> {
    // Cleared before the request, or a row that unmounts meanwhile would save a second time.
    isEditing.current = false;
    // Nothing was typed, or Escape has dropped it: there is nothing to send, and an earlier
    // refusal no longer applies.
    if (!typedText.read(place)) return setIsRefused(false);
    const answer = await saveExpenseNote(id);
    // With the expense gone there is no note to mark, so the list is loaded again in place of a
    // toast.
    if (dropGoneNote(id, answer)) return reloadExpenses();
    setIsRefused(!answer.success);
    if (!answer.success) toastFailure(answer, 'Save failed');
    else if (typedText.isOverrun(place, answer.text))
      await askWhichNote({ place, theirs: answer.text, save: () => void saveNote() });
  });
  const leave = useEffectEvent(() => isEditing.current && void save());
  useEffect(() => () => void leave(), []); // the row may be scrolled away, or the page left by a key

  const onKeyDown = (event: KeyboardEvent<HTMLInputElement>) => {
    // While an input method is composing, Enter and Escape belong to it.
    if (isComposing(event.nativeEvent) || (event.key !== 'Enter' && event.key !== 'Escape')) return;
    event.stopPropagation();
    // This has to come before the blur, since the blur saves whatever is still typed.
    if (event.key === 'Escape') typedText.forget(place);
    event.currentTarget.blur();
  };

  return (
    <>
      <input
        className="tlm-quiet-input -mb-0.5! text-ellipsis not-focus:text-ink"
        aria-label={rowLabel('Description', bank_description || vendor || report_at.slice(0, 10))}
        aria-invalid={(isRefused && typed !== undefined) || isOverrun}
        placeholder="Add a note…"
        value={typed ?? stored}
        onChange={({ target }) => {
          isEditing.current = true;
          typedText.type(place, target.value, stored);
        }}
        onBlur={() => void save()}
        onKeyDown={onKeyDown}
      />
      {smallPrint && (
        <small className="block truncate">
          <HoverTooltip text={smallPrint}>{smallPrint}</HoverTooltip>
        </small>
      )}
    </>
  );
}
