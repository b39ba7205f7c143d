/** What the dialogs that ask for a master password have in common: only their buttons and Escape close them, at once. */
export const VAULT_DIALOG = {
  isChanged: false,
  isSticky: true,
  className: 'w-100 max-md:[&_.tlm-dialog-foot>.tlm-btn]:flex-1',
};
