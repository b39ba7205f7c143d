import { createContext, useContext } from 'react';
import type { PlanActions } from '#components/planning/usePlanActions.ts';
import type { Planner } from '#core/planning/planner.ts';
import type { PlanItem } from '#core/planning/resolvePlanItem.ts';
import type { HomeSummary } from '#core/records/ownerSummary.ts';
import type { Commitment, DayPlan } from '#core/records/planning.ts';
import type { Project } from '#core/records/project.ts';
import type { CalendarEvent } from '#core/records/settings.ts';
import type { ListedTask } from '#core/store/state.ts';
import type { TimerRequest } from '../schedule/timerRequest.ts';
import type { CommitmentActions } from './useCommitmentActions.ts';
import type { PlannerPreferences } from './usePreferences.ts';

export interface LoadFailure {
  readonly text: string;
  /** Asks again. */
  readonly retry: () => Promise<void>;
}

/** What all parts of the planner share. */
export interface PlannerState {
  /** "YYYY-MM-DD"; moves on at midnight. */
  readonly today: string;
  /** The person's tasks with their own running edits. */
  readonly tasks: readonly ListedTask[];
  /** Those on which somebody waits for the person; only where the pool is. */
  readonly waitingTasks: readonly ListedTask[];
  /** The same with what the person has finished: what else can stand on a day. */
  readonly otherTasks: readonly ListedTask[];
  /** Why there are no tasks. */
  readonly taskFailure: LoadFailure | undefined;
  /** None until it is loaded: nothing can be planned by then. */
  readonly planner: Planner | undefined;
  readonly isLoadingPlan: boolean;
  /** Why there is no plan. */
  readonly planFailure: LoadFailure | undefined;
  /** What stands on which day, also by a task's own day. */
  readonly plan: DayPlan | undefined;
  /** The same, to be shown. Entries of the plan outlive what they stand for: those are left out. */
  readonly days: ReadonlyMap<string, readonly PlanItem[]>;
  readonly commitments: readonly Commitment[];
  readonly isLoadingCommitments: boolean;
  /** Why there are none of them. */
  readonly commitmentFailure: LoadFailure | undefined;
  /** To which the page is narrowed; empty for all. */
  readonly projectIds: readonly Project['id'][];
  /** None until the server has told. */
  readonly isCalendarConnected: boolean | undefined;
  /** Why `events` may lack some. */
  readonly calendarFailure: LoadFailure | undefined;
  /** Of the days in view, by their day. */
  readonly events: ReadonlyMap<string, readonly CalendarEvent[]>;
  /** What clients owe, for owners. */
  readonly homeSummary: HomeSummary | undefined;
  readonly preferences: PlannerPreferences;
  /** Ids of tasks, and "c_<id>" of commitments, that are about to leave their list. */
  readonly fadingIds: ReadonlySet<string>;
}

/** They always stay the same, so that cards which read nothing else are drawn again only for their own sake. */
export interface PlannerActions extends PlanActions, CommitmentActions {
  /** Shows what stands behind a card. */
  readonly open: (item: PlanItem) => void;
  /** Opens the dialog of a commitment, named by its plan entry. */
  readonly showCommitment: (entryId: string) => void;
  /** Opens the dialog that asks what was done for a commitment. */
  readonly askForProgress: (entryId: string) => void;
  readonly startTimer: (request: Omit<TimerRequest, 'duration'>) => Promise<void>;
  readonly changeStatus: (taskId: string, status: string) => void;
  /** Lets the task fade, then sets the day on which the person goes on with it. */
  readonly snooze: (taskId: string, day: string) => Promise<void>;
}

export const PlannerStateContext = createContext<PlannerState | undefined>(undefined);
export const PlannerActionsContext = createContext<PlannerActions | undefined>(undefined);

/** What the parts of the planner show. Only within `PlannerView`; cards of long lists take theirs from the list. */
export const usePlannerState = (): PlannerState => useContext(PlannerStateContext)!;

/** What can be done in the planner. Only within `PlannerView`. */
export const usePlannerActions = (): PlannerActions => useContext(PlannerActionsContext)!;
