import type { FunctionComponent } from 'react';

interface FindMissingTransactionModalProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
}

/** Finds out why a charge on a statement is not among the expenses. What was typed stays while its host is there. */
export const FindMissingTransactionModal: FunctionComponent<FindMissingTransactionModalProps> = () => null;
