/** What each dialog that imports from QuickBooks is given. */
export interface ImportDialogProps {
  readonly isOpen: boolean;
  readonly onClose: () => void;
  /**
   * Called when the server has taken something in, or may have, with how many records that made for sure; also when the
   * rest failed, and when the dialog is closed by then.
   */
  readonly onImported?: (created: number) => void;
}
