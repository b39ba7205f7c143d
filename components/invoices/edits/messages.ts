/**
 * Wording for an invoice update that succeeded or failed.
 */
export const UPDATED = 'Update invoice successfully.';
export const NOT_UPDATED = 'Failed to update invoice.';
