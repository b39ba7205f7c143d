import { useEffect, useMemo, useState } from 'react';
import { readStored, writeStored } from '#core/lib/storage.ts';

export type Zoom = 'day' | 'week';

export interface PlannerPreferences {
  /** Key of the pool's bucket. */
  readonly bucket: string;
  readonly setBucket: (bucket: string) => void;
  readonly zoom: Zoom;
  /** One day alone, without the pool. */
  readonly hasFocus: boolean;
  /** None for today, also after midnight. */
  readonly selectedDay: string | undefined;
  readonly show: (view: Partial<ChosenView>) => void;
}

interface ChosenView {
  readonly zoom: Zoom;
  readonly hasFocus: boolean;
  readonly selectedDay: string | undefined;
}

const TODAY_ALONE: ChosenView = { zoom: 'day', hasFocus: true, selectedDay: undefined };

/** How the person looks at their days, as this browser remembers it. `isPinned`: today alone, and nothing is kept. */
export function usePreferences(today: string, isPinned: boolean): PlannerPreferences {
  const [bucket, setBucket] = useState(() => readStored('mt_bucket') || 'slipped');
  const [chosen, setChosen] = useState<ChosenView>(() => ({
    zoom: readStored('mt_zoom') === 'week' ? 'week' : 'day',
    hasFocus: readStored('mt_focus') === '1',
    selectedDay: comingDay(readStored('mt_date'), today),
  }));
  const { zoom, hasFocus, selectedDay } = chosen;

  useEffect(() => {
    if (isPinned) return;
    writeStored('mt_bucket', bucket);
    writeStored('mt_zoom', zoom);
    writeStored('mt_focus', hasFocus ? '1' : '0');
    writeStored('mt_date', selectedDay ?? null);
  }, [isPinned, bucket, zoom, hasFocus, selectedDay]);

  return useMemo(
    () => ({
      bucket,
      setBucket,
      ...(isPinned ? TODAY_ALONE : chosen),
      show: (change) => setChosen((now) => ({ ...now, ...change })),
    }),
    [isPinned, bucket, chosen],
  );
}

const comingDay = (stored: string | null, today: string) =>
  stored && /^\d{4}-\d\d-\d\d$/.test(stored) && stored > today ? stored : undefined;
