import { useEffect, useEffectEvent, useRef } from 'react';
import { isUnanswered } from '#core/api/isUnanswered.ts';
import { findMoneyError, readAmount } from '#core/lib/money.ts';
import { holdWindowFor } from '#core/navigation/holdWindowFor.ts';
import { inOwnTurn } from '#core/session/inOwnTurn.ts';
import { registerPersonalState } from '#core/session/personalState.ts';
import { holdText, sendLeftText } from '#core/session/textLocks.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { RATE_KINDS, type RatedPerson, type RateKind } from './rateKinds.ts';

/** Where this window keeps rates that the server may not have. */
const unanswered = new Set<string>();
registerPersonalState(() => unanswered.clear());

/** The rate that is typed for somebody. What is refused gives way to the former one; without an answer it is sent again. */
export function useTypedRate(
  kind: RateKind,
  { pivot: { id, default_user_rate: rate } }: RatedPerson,
  name: string,
  onSaved: (membershipId: number, rate: number | null) => void,
) {
  const place = placeOf(kind, id);
  const { draft: typed, type, end, endSaved } = useDraft(place);
  const sent = useRef<string>(undefined);

  const save = async () => {
    if (typed === undefined || typed === sent.current || findMoneyError(typed)) return;
    const next = readAmount(typed) ?? null;
    if (next === rate) return end();
    sent.current = typed;
    const change = { id, default_user_rate: next };
    const answer = await holdWindowFor(inOwnTurn(place, () => RATE_KINDS[kind].save(change)));
    sent.current = undefined;
    if (answer.success) onSaved(id, next);
    else toastFailure(answer, `The rate of ${name} couldn't be saved.`);
    if (!answer.success && isUnanswered(answer)) return void unanswered.add(place);
    unanswered.delete(place);
    endSaved(typed);
  };

  const saveAgain = () => void (unanswered.has(place) ? save() : sendLeftText(place, save));
  const onOpen = useEffectEvent(saveAgain);
  const onClose = useEffectEvent(save); // the editor may be closed from within the field
  useReconnect(saveAgain);
  useEffect(() => {
    onOpen();
    return () => void onClose();
  }, []);

  return {
    typed,
    type(text: string) {
      type(text);
      holdText(place);
    },
    save,
  };
}
