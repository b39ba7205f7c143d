import type { DayPlan, PlanEntry } from '../records/planning.ts';

/**
 * A change of a plan. It is made of whatever plan the server has by then, so it names entries and days, never places in
 * a list. Where it changes nothing it gives the same plan.
 */
export interface PlanStep {
  (plan: DayPlan): DayPlan;
  /** What it moves. */
  readonly entryId: EntryId;
}

type EntryId = PlanEntry['id'];

/** Where an entry stands: its day, and what follows it there. */
export interface PlanPlace {
  readonly day: string;
  readonly before?: EntryId | undefined;
}

const stepOf = (entryId: EntryId, change: (plan: DayPlan) => DayPlan): PlanStep => Object.assign(change, { entryId });

/** Puts an entry on a day: before another one, else last. It leaves every other day, since nothing is planned twice. */
export const putOnDay = (id: EntryId, day: string, before?: EntryId) =>
  stepOf(id, (plan) => {
    const place = placeOf(id, plan);
    if (place?.day === day && place.before === before) return plan;
    const entry = Object.values(plan)
      .flat()
      .find((one) => one.id === id) ?? { id };
    const others = takeOff(id)(plan);
    const entries = others[day] ?? [];
    const at = entries.findIndex((one) => one.id === before);
    return { ...others, [day]: entries.toSpliced(at < 0 ? entries.length : at, 0, entry) };
  });

/** Takes an entry off one day, or off all. */
export const takeOff = (id: EntryId, day?: string) =>
  stepOf(id, (plan) => {
    const isConcerned = ([date, entries]: readonly [string, readonly PlanEntry[]]) =>
      (day === undefined || date === day) && entries.some((entry) => entry.id === id);
    const days = Object.entries(plan);
    if (!days.some(isConcerned)) return plan;
    return Object.fromEntries(
      days.map((each) => (isConcerned(each) ? [each[0], each[1].filter((entry) => entry.id !== id)] : each)),
    );
  });

export function placeOf(id: EntryId, plan: DayPlan): PlanPlace | undefined {
  for (const [day, entries] of Object.entries(plan)) {
    const at = entries.findIndex((entry) => entry.id === id);
    if (at >= 0) return { day, before: entries[at + 1]?.id };
  }
  return undefined;
}

/** Moves an entry from a day, or from none, to a place, or off the plan; unless it has gone on from there. */
export const moveFrom = (id: EntryId, day: string | undefined, place: PlanPlace | undefined) =>
  stepOf(id, (plan) => {
    if (placeOf(id, plan)?.day !== day) return plan;
    return place ? putOnDay(id, place.day, place.before)(plan) : takeOff(id)(plan);
  });

/** Moves an entry from a day, or from none, to where a former plan has it, among what stands there now; else off the plan. */
export const moveBack = (id: EntryId, day: string | undefined, former: DayPlan) =>
  stepOf(id, (plan) => moveFrom(id, day, formerPlace(id, former, plan))(plan));

function formerPlace(id: EntryId, former: DayPlan, plan: DayPlan): PlanPlace | undefined {
  const day = placeOf(id, former)?.day;
  if (day === undefined) return undefined;
  const entries = former[day]!;
  const isThere = (entry: PlanEntry) => plan[day]?.some((other) => other.id === entry.id);
  const next = entries.slice(entries.findIndex((entry) => entry.id === id) + 1).find(isThere);
  return { day, before: next?.id };
}

const plannedByPlan = new WeakMap<DayPlan, { readonly today: string; readonly ids: ReadonlySet<EntryId> }>();

/** What stands on a day from today on. The same set until the plan or the day changes. */
export function plannedFrom(today: string, plan: DayPlan): ReadonlySet<EntryId> {
  const known = plannedByPlan.get(plan);
  if (known?.today === today) return known.ids;
  const ids = new Set(
    Object.entries(plan).flatMap(([day, entries]) => (day < today ? [] : entries.map(({ id }) => id))),
  );
  plannedByPlan.set(plan, { today, ids });
  return ids;
}
