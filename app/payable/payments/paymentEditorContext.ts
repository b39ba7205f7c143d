import { createContext } from 'react';
import type { usePaymentEditor } from './usePaymentEditor.ts';

/** For the cells of the row that is being corrected: a key press draws them alone. */
export const PaymentEditorContext = createContext<ReturnType<typeof usePaymentEditor> | undefined>(undefined);
