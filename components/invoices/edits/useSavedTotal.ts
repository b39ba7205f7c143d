import { useEffect, useEffectEvent, useLayoutEffect } from 'react';
import { useDebouncedCallback } from '#ui/hooks/useDebouncedCallback.ts';
import { useHeldWindow } from '#ui/hooks/useHeldWindow.ts';
import { useReconnect } from '#ui/hooks/useReconnect.ts';
import type { OpenInvoice } from '../document/invoiceContext.ts';
import { keepTotal } from './keepTotal.ts';
import { openInvoices } from './openInvoices.ts';
import { unsavedTotal } from './unsavedTotal.ts';

/** In milliseconds, after the last change of a line. */
const PAUSE = 1000;

/** Saves what an invoice comes to once its lines were changed in this window. Who only looks at it changes nothing. */
export function useSavedTotal(invoice: OpenInvoice): void {
  const { id } = invoice.content.invoice;
  useLayoutEffect(() => {
    openInvoices.set(id, invoice);
    return () => void (openInvoices.get(id) === invoice && openInvoices.delete(id));
  }, [id, invoice]);

  const { total, service_fee_amount } =
    (invoice.isEdited ? unsavedTotal(invoice.content.invoice, invoice.sums) : undefined) ?? {};
  const isUnsaved = total !== undefined;
  useHeldWindow(isUnsaved);
  const save = async () => keepTotal(invoice);
  const saveLater = useDebouncedCallback(save, PAUSE);
  useEffect(() => {
    if (isUnsaved) saveLater();
    else saveLater.cancel();
  }, [isUnsaved, total, service_fee_amount, saveLater]);
  // What got no answer may be there all the same.
  useReconnect(() => void (isUnsaved ? save() : invoice.reload()));
  const leave = useEffectEvent(() => isUnsaved && void save());
  useEffect(() => () => void leave(), []);
}
