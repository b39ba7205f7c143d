/** What each dialog that imports from QuickBooks is given. */
export interface ImportDialogProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /** Called when the server has taken something in, with how many records that made; also when the rest failed. */
  readonly onImported?: (created: number) => void;
}
