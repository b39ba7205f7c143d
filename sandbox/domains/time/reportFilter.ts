import { type Call, invalid } from '../../call.ts';

/** The filter that the reports about time send. */
export interface ReportFilter {
  /** First and last day; an open end lets everything in. */
  readonly start: string;
  readonly end: string;
  /** Whether a client, a project or a person is among those to show. */
  readonly client: (id: string | null | undefined) => boolean;
  readonly project: (id: string | null | undefined) => boolean;
  readonly user: (id: number) => boolean;
}

/** Flags come as JSON or as the texts of a form. */
export const isOn = (flag: unknown) => [true, 1, '1', 'true'].some((yes) => yes === flag);

export function readReportFilter({ sent }: Pick<Call, 'sent'>): ReportFilter {
  const day = (field: 'start' | 'end', open: string) => {
    const value = sent[field];
    const isUsed = sent[`use_${field}_date`] === undefined || isOn(sent[`use_${field}_date`]);
    if (!value || !isUsed || isOn(sent.anytime)) return open;
    if (Number.isNaN(Date.parse(`${String(value)}T00:00:00Z`))) throw invalid({ [field]: [`The ${field} is no day.`] });
    return String(value);
  };
  // The chosen ones are kept, or left out. "0" stands for all of them, and no choice lets all in.
  const choice = (field: 'client' | 'project' | 'user') => {
    const ids = [sent[field] ?? []].flat().map(String);
    const isKept = !isOn(sent[`not_${field}`]);
    return (id: unknown) => ids.length === 0 || (ids.includes('0') || ids.includes(String(id))) === isKept;
  };
  return {
    start: day('start', ''),
    end: day('end', '9999'),
    client: choice('client'),
    project: choice('project'),
    user: choice('user'),
  };
}
