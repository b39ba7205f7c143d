import { useEffect } from 'react';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { onSavedOutside } from './openInvoices.ts';

/** Milliseconds: several changes come at once. */
const TOGETHER = 50;

/** Has a list of invoices or payments follow what was saved, or taken back, without any step of its page. */
export function useSavedOutside(reload: () => void): void {
  const reloadSoon = useDebouncedCallback(reload, TOGETHER);
  useEffect(() => onSavedOutside(reloadSoon), [reloadSoon]);
}
