type Values = readonly string[];

/** A project without a list of its own allows all of the company's statuses, later ones too. */
export const allowedStatuses = (own: Values, all: Values): Values => (own.length > 0 ? own : all);

/** The project's list after a press on a status. */
export function toggleStatus(value: string, own: Values, all: Values, saved = ''): Values {
  const allowed = allowedStatuses(own, all);
  if (allowed.includes(value)) return allowed.filter((one) => one !== value);
  const next = [...allowed, value];
  const isBack = !saved && all.every((one) => next.includes(one));
  return isBack ? [] : next;
}
