import { useCallback, useEffect, useRef, useState } from 'react';
import { isUnreachable } from '#core/api/isUnanswered.ts';
import type { ChatVisibility } from '#core/records/settings.ts';
import { getChatVisibilityMode, setChatVisibilityMode } from '#core/services/preferences.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';

const REFUSED = "Couldn't save that";
/** The server has not said anything. */
const UNANSWERED = `${REFUSED}. Your chat scope is unchanged.`;

/** Whether the server lists all chats that the person may read, or those that he or she takes part in. */
export function useVisibility() {
  const [mode, setMode] = useState<ChatVisibility>('all');
  const [isSaving, setIsSaving] = useState(false);
  /** Set as soon as the button is pressed: from then on the choice counts, not what was saved before. */
  const isChosen = useRef(false);

  useEffect(() => {
    let isOpen = true;
    void getChatVisibilityMode().then((answer) => {
      if (isOpen && answer.success && !isChosen.current) setMode(answer.mode);
    });
    return () => void (isOpen = false);
  }, []);

  /** Answers whether the other mode holds now. */
  const toggle = useCallback(async () => {
    if (isSaving) return false;
    const next = mode === 'all' ? 'participating' : 'all';
    isChosen.current = true;
    setMode(next);
    setIsSaving(true);
    const answer = await setChatVisibilityMode(next);
    setIsSaving(false);
    if (answer.success) return true;
    setMode(mode);
    toastFailure(answer, isUnreachable(answer) ? UNANSWERED : REFUSED);
    return false;
  }, [mode, isSaving]);

  return { mode, isSaving, toggle };
}
