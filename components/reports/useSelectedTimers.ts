import { useCallback, useState } from 'react';
import type { Timer } from '#core/records/timer.ts';

/** The timers that are ticked in a report; they stay so while another list is in view. */
export function useSelectedTimers() {
  const [selected, setSelected] = useState<ReadonlySet<Timer['id']>>(new Set());
  const select = useCallback((id: Timer['id'], isSelected: boolean) => {
    setSelected((now) => new Set(isSelected ? [...now, id] : [...now].filter((other) => other !== id)));
  }, []);
  return { selected, select, setSelected };
}
