import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { failedFields, leadText, type LeadTextField, placeOfField, saveLeadField } from '#core/crm/saveLeadField.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import type { Lead } from '#core/records/lead.ts';
import { sendLeftText } from '#core/session/textLocks.ts';
import { typedText } from '#core/session/typedText.ts';
import { unsentTexts } from '#core/session/unsentTexts.ts';
import { useTypedConflict } from '#ui/conflict/useTypedConflict.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { failureText } from '#ui/loading/failureText.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

/**
 * What is typed into a field of a lead, saved on leaving it. It is kept until the server has it. `onLeft` is called when a
 * save has left it typed: refused, or changed by somebody else.
 */
export function useTypedField(lead: Lead, field: LeadTextField, onLeft: () => void) {
  const place = placeOfField(lead.id, field);
  const stored = leadText(lead, field);
  const typed = useSyncExternalStore(unsentTexts.subscribe, () => typedText.read(place)?.text);
  const [refusal, setRefusal] = useState(() => failedFields.get(place));
  const [isTyping, setIsTyping] = useState(false);
  /** What is on its way. */
  const sent = useRef<string>(undefined);

  const save = useSteadyCallback(async () => {
    setIsTyping(false);
    const text = typedText.read(place)?.text;
    if (text === undefined || text === sent.current) return;
    if (typedText.isOverrun(place, stored)) return onLeft();
    sent.current = text;
    const answer = await holdWindowFor(saveLeadField(lead.id, field));
    sent.current = undefined;
    setRefusal(answer.success ? undefined : answer);
    if (!answer.success) toastFailure(answer, "Couldn't save that");
    if (typedText.read(place)) onLeft();
  });
  const conflict = useTypedConflict(place, stored, { isOneLine: field !== 'notes', save: () => void save() });

  const onOpen = useEffectEvent(() => {
    const failure = failedFields.get(place);
    if (typed === undefined || (failure && !isUnanswered(failure))) return;
    void (failure ? save() : sendLeftText(place, save));
  });
  const onClose = useEffectEvent(() => void save());
  useEffect(() => {
    onOpen();
    return () => onClose(); // the dialog may be closed from within the field
  }, []);

  return {
    stored,
    text: typed ?? stored,
    type(text: string) {
      setIsTyping(true);
      typedText.type(place, text, stored);
    },
    save,
    conflict,
    /** Why what stands there isn't saved. */
    notice: refusal && typed !== undefined && !isTyping && !conflict ? failureText(refusal) : undefined,
  };
}
