import { useState, useSyncExternalStore } from 'react';
import { fillTemplate } from '#core/lib/leads/fillTemplate.ts';
import type { DueStep } from '#core/records/lead.ts';
import { typedText } from '#core/session/typedText.ts';
import { placeOf } from '#core/session/unsentKinds.ts';
import { type UnsentText, unsentTexts } from '#core/session/unsentTexts.ts';
import { conflictBetween } from '#ui/conflict/conflict.ts';
import { toastUndoable } from '#ui/toasts/toasts.ts';
import type { OpenLead } from '../useOpenLead.ts';
import { writtenIn } from './sequenceRun.ts';

/** A step's message as it is sent to one lead: the script with the lead's values, or what somebody has made of that. */
export function useStepMessage({ lead, sender, creative }: OpenLead, step: DueStep) {
  const place = placeOf('leadMessage', lead.id, step.step_id);
  const typed = useSyncExternalStore(unsentTexts.subscribe, () => unsentTexts.now().get(place));
  /** What the server was found to have since the step was loaded. */
  const [newer, setNewer] = useState<{ readonly than: string; readonly script: string }>();
  const loaded = step.body ?? '';
  const script = newer?.than === loaded ? newer.script : loaded;
  const filled = fillTemplate(script, lead, sender, creative);
  const text = typed?.text ?? filled;
  const isEdited = text.trim() !== filled.trim();
  const isScript = typed?.sent !== undefined && fillTemplate(typed.sent, lead, sender, creative).trim() === text.trim();
  const isOverrun = isEdited && typedText.isOverrun(place, script);

  const write = (next: string, from: string) => {
    if (next === filled) unsentTexts.remove(place);
    else unsentTexts.keep(place, { text: next, from, data: writtenIn(lead) });
  };
  return {
    place,
    script,
    text,
    filled,
    isEdited,
    /** It stands nowhere else: neither is it the script, nor was it made that. */
    isOnlyHere: isEdited && !isScript,
    type: (next: string) => write(next, typed?.from ?? script),
    backToScript: () => exchange(place, undefined, 'Back to the script.'),
    /** Shows a script that somebody else has written meanwhile. */
    takeScript: (found: string) => setNewer({ than: loaded, script: found }),
    conflict: isOverrun
      ? conflictBetween({
          name: 'script',
          isFormatted: false,
          theirs: filled,
          readMine: () => unsentTexts.now().get(place)?.text ?? '',
          goOnWith: (next) => write(next, script),
        })
      : undefined,
  };
}

/** Puts another message, or none, in the place of the one that was written; that can be undone in turn. */
function exchange(place: string, next: UnsentText | undefined, told: string): void {
  const before = unsentTexts.now().get(place);
  if (next) unsentTexts.keep(place, next);
  else unsentTexts.remove(place);
  if (before) toastUndoable(told, () => exchange(place, before, 'Your message is back.'));
}
