/** What vendors are good for. */
export const VENDORS_HELP =
  "Vendors don't log in — useful for tracking time on behalf of someone (e.g. an Upwork timesheet). You can upgrade them to a full user later.";
