import { type Call, invalid } from '../../call.ts';
import { isYes } from '../../sentFields.ts';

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

export function readReportFilter({ sent }: Pick<Call, 'sent'>): ReportFilter {
  const day = (field: 'start' | 'end', open: string) => {
    const value = sent[field];
    const isUsed = sent[`use_${field}_date`] === undefined || isYes(sent[`use_${field}_date`]);
    if (!value || !isUsed || isYes(sent.anytime)) return open;
    if (Number.isNaN(Date.parse(`${String(value)}T00:00:00Z`))) throw invalid({ [field]: [`The ${field} is no day.`] });
    return String(value);
  };
  // The chosen ones are kept, or left out. "0" stands for all of them, and no choice lets all in.
  const choice = (field: 'client' | 'project' | 'user') => {
    const ids = [sent[field] ?? []].flat().map(String);
    const isKept = !isYes(sent[`not_${field}`]);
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
