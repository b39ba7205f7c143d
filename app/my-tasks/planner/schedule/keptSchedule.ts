import { useEffect, useState } from 'react';
import { isRecord, parseRecord } from '#core/lib/parseRecord.ts';
import { readStored, writeStored } from '#core/lib/storage.ts';
import { dayIn } from '#core/lib/time.ts';
import { type BlockEdit, replaceBlock } from '#core/planning/replaceBlock.ts';
import type { DayBlocks, TimeBlock } from '#core/records/planning.ts';

const KEY = 'tallowmere_today_schedule';
const DAYS_KEPT = 7;

/** The days that this window shows: browsers tell only the others of a change. */
const shown = new Set<(date: string, edit: BlockEdit) => void>();

/** The blocks of a day that stay on this machine, as all its windows have them. The server knows nothing of them. */
export function useKeptSchedule(date: string) {
  const [blocks, setBlocks] = useState(() => readDay(date));

  useEffect(() => {
    const onStorage = ({ key }: StorageEvent) => key === KEY && setBlocks(readDay(date));
    const onEdit = (day: string, edit: BlockEdit) => day === date && setBlocks((now) => replaceBlock(now, edit));
    window.addEventListener('storage', onStorage);
    shown.add(onEdit);
    return () => {
      window.removeEventListener('storage', onStorage);
      shown.delete(onEdit);
    };
  }, [date]);

  /** Also once the day is out of view. */
  const change = (edit: BlockEdit) => {
    for (const onEdit of shown) onEdit(date, edit);
    const next = replaceBlock(readDay(date), edit);
    const earliest = dayIn(-DAYS_KEPT);
    const days = Object.entries({ ...readAll(), [date]: next }).filter(([day]) => day >= earliest);
    writeStored(KEY, JSON.stringify(Object.fromEntries(days)));
  };
  return [blocks, change] as const;
}

const readAll = () => parseRecord<DayBlocks>(readStored(KEY) ?? '') ?? {};

function readDay(date: string): readonly TimeBlock[] {
  const blocks: unknown = readAll()[date];
  return Array.isArray(blocks) ? blocks.filter(isBlock) : [];
}

const isBlock = (value: unknown): value is TimeBlock =>
  isRecord(value) &&
  (value.taskId === null || typeof value.taskId === 'string') &&
  Number.isInteger(value.startMin) &&
  Number.isInteger(value.endMin);
