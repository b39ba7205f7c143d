import { isEqualObject } from '#core/lib/equality.ts';
import type { ReportPeriod } from './reportPeriods.ts';
import { toPeriodQuery } from './toPeriodQuery.ts';

type Days = Partial<ReportPeriod>;

/** Whether the tab has kept the period of these filters: then somebody has chosen it before. */
export function isKeptPeriod(filters: Days, kept: Days | undefined): boolean {
  if (kept?.startDate === undefined) return false;
  return isEqualObject(queryOf({ ...filters, ...kept }), queryOf(filters));
}

const queryOf = ({ startDate = '', endDate = '', useStartDate = true, useEndDate = true, anytime = false }: Days) =>
  toPeriodQuery({ startDate, endDate, useStartDate, useEndDate, anytime });
