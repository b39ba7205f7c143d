/** Of the columns of `/clients`, also while it loads. Usage has the longest texts, and gets what the others leave. */
export const CLIENT_WIDTHS = {
  name: { width: 220, grows: 0.27 },
  contract: { width: 220, grows: 0.3 },
  usage: { width: 280, grows: true },
  guests: { width: 48 },
} as const;
