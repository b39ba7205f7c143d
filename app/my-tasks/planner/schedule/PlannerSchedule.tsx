/*
 * Joins the planner's shared state to DaySchedule. The caller gives the date and the few props
 * picked from DaySchedule, which pass through untouched; the rest comes from the planner's context
 * and the app's store, with the date selecting the day's plan and events.
 */
import type { ComponentProps } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { useTracksTime } from '#core/timers/useTracksTime.ts';
import { usePlannerActions, usePlannerState } from '../state/PlannerState.ts';
import { DaySchedule } from './DaySchedule.tsx';

/**
 * One shared array for days without events, so the prop keeps its identity between renders; a
 * literal [] would be new each time.
 */
const NONE: readonly never[] = [];

interface PlannerScheduleProps extends Pick<
  ComponentProps<typeof DaySchedule>,
  'initialBlocks' | 'onPersist' | 'hideHeader' | 'onWriting'
> {
  readonly date: string;
}

/** The hours of a day, with all that the planner knows of it. */
export function PlannerSchedule({ date, ...blocks }: PlannerScheduleProps) {
  const { tasks, otherTasks, commitments, days, events } = usePlannerState();
  const { startTimer, showCommitment } = usePlannerActions();
  // When false, DaySchedule gets no onStartTimer at all.
  const tracksTime = useTracksTime();
  const projects = useSelect('projects', (all) => all);
  return (
    <DaySchedule
      {...blocks}
      date={date}
      todayTasks={tasks}
      lookupTasks={otherTasks}
      commitments={commitments}
      projects={projects}
      planned={days.get(date)}
      calendarEvents={events.get(date) ?? NONE}
      onStartTimer={tracksTime ? (request) => void startTimer(request) : undefined}
      onEditCommitment={showCommitment}
    />
  );
}
