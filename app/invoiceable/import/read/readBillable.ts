const YES = /^(?:y|yes|true|1|x|✓|billable)$/i;
const NO = /^(?:n|no|false|0|(?:non|not|un)[ -]?billable)$/i;

/** Whether a cell says that work is billed; undefined where it doesn't say. */
export function readBillable(cell = ''): boolean | undefined {
  return YES.test(cell) || (NO.test(cell) ? false : undefined);
}
