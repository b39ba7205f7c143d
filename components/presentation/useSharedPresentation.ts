import { useEffect, useState } from 'react';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { presentedAudience } from './presentingWindows.ts';
import { usePresentationMode } from './usePresentationMode.ts';

/** Has a window begin with the audience of the one it was opened from. Until it says yes, no figure may be shown. */
export function useSharedPresentation(): boolean {
  const { setMode } = usePresentationMode();
  const [isKnown, setIsKnown] = useState(false);
  const follow = useSteadyCallback(async () => {
    const audience = await presentedAudience().catch(() => undefined);
    if (audience) setMode(audience);
    setIsKnown(true);
  });
  useEffect(() => void follow(), [follow]);
  return isKnown;
}
