import { useContext, useMemo, useState } from 'react';
import { useNavigate } from 'react-router';
import { useOpenCommitments } from '#components/commitments/useOpenCommitments.ts';
import { usePlanActions } from '#components/planning/usePlanActions.ts';
import { usePlanner } from '#components/planning/usePlanner.ts';
import { useShownPlan } from '#components/planning/useShownPlan.ts';
import { useChangeStatus } from '#components/tasks/status/useChangeStatus.ts';
import { isDoneStatus } from '#core/lib/statuses.ts';
import { resolvePlanItem } from '#core/planning/resolvePlanItem.ts';
import type { Commitment, PlanEntry } from '#core/records/planning.ts';
import { getHomeSummary } from '#core/services/home.ts';
import { isOwner } from '#core/session/role.ts';
import { addMissing } from '#core/store/lists.ts';
import { StoreContext, useSelect } from '#core/store/useAppContext.ts';
import { useEditedTasks } from '#core/tasks/useEditedTask.ts';
import { useSameRecord } from '#ui/hooks/useSameRecord.ts';
import { useSteadyCallback } from '#ui/hooks/useSteadyCallback.ts';
import { useToday } from '#ui/hooks/useToday.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { useFading } from '../../useFading.ts';
import type { MyTasksViewProps } from '../../useMyTasks.ts';
import { firstDayFor } from '../dates.ts';
import type { PlannerActions, PlannerState } from './PlannerState.ts';
import { useCommitmentActions } from './useCommitmentActions.ts';
import { useEvents } from './useEvents.ts';
import { useFinishedTasks } from './useFinishedTasks.ts';
import { usePreferences } from './usePreferences.ts';
import { useSettledWaitingTasks } from './useSettledWaitingTasks.ts';
import { useStartTimer } from './useStartTimer.ts';

const NONE: readonly Commitment[] = [];

interface LoadedPlannerOptions extends MyTasksViewProps {
  readonly hasPool: boolean;
  readonly isPinned: boolean;
}

/** Loads what the planner shows, and joins what its parts do. */
export function useLoadedPlanner({ pages, projectIds, hasPool, isPinned }: LoadedPlannerOptions) {
  const today = useToday();
  const listed = useEditedTasks(pages.tasks);
  const finishedTasks = useFinishedTasks(listed, pages.data !== undefined);
  const statusLists = useSelect('statusLists', (rows) => rows);
  const tasks = useMemo(() => {
    // A list that was loaded before lacks them.
    const reopened = finishedTasks.filter(({ status }) => !isDoneStatus(status, statusLists));
    return addMissing(listed, reopened);
  }, [listed, finishedTasks, statusLists]);
  const waitingTasks = useSettledWaitingTasks(hasPool, pages.data);
  const request = usePlanner();
  const plan = useShownPlan();
  const commitments = useOpenCommitments();
  const hasInvoices = useSelect('userData', isOwner);
  const homeSummary = useRequest(hasInvoices ? 'home summary' : undefined, getHomeSummary).data;
  const preferences = usePreferences(today, isPinned);
  const { isConnected, isUnread, events, reload } = useEvents(firstDayFor(preferences.selectedDay ?? today, today));
  const { fadingIds, actions, dialogs } = useActions();

  const taskFailure = useFailure(pages.data === undefined ? pages.failure : undefined, pages.reload);
  const { data: planner, isLoading: isLoadingPlan } = request;
  const planFailure = useFailure(request.failure && "Couldn't load your plan.", request.reload);
  const commitmentFailure = useFailure(commitments.failure && "Couldn't load your commitments.", commitments.reload);
  const calendarFailure = useFailure(isUnread ? "Your calendar can't be read." : undefined, reload);
  const commitmentRows = commitments.data ?? NONE;
  const leads = planner?.leads;
  const otherTasks = useMemo(() => [...waitingTasks, ...finishedTasks], [waitingTasks, finishedTasks]);
  const days = useMemo(() => {
    const itemOf = ({ id }: PlanEntry) =>
      resolvePlanItem(id, tasks, commitmentRows, leads) ?? resolvePlanItem(id, otherTasks) ?? [];
    return new Map(Object.entries(plan ?? {}).map(([day, entries]) => [day, entries.flatMap(itemOf)]));
  }, [plan, leads, tasks, otherTasks, commitmentRows]);
  const state = useSameRecord<PlannerState>({
    today,
    tasks,
    waitingTasks,
    otherTasks,
    taskFailure,
    planner,
    isLoadingPlan,
    planFailure,
    plan,
    days,
    commitments: commitmentRows,
    isLoadingCommitments: commitments.isLoading,
    commitmentFailure,
    projectIds,
    isCalendarConnected: isConnected,
    calendarFailure,
    events,
    homeSummary,
    preferences,
    fadingIds,
  });
  return { state, actions, dialogs };
}

/** Stays the same while nothing changes. */
const useFailure = (text: string | undefined, retry: () => Promise<void>) =>
  useMemo(() => (text === undefined ? undefined : { text, retry }), [text, retry]);

function useActions() {
  const store = useContext(StoreContext)!;
  const navigate = useNavigate();
  const openLeads = useSteadyCallback(() => void navigate('/crm'));
  const [fadingIds, fadeOut] = useFading();
  const plan = usePlanActions();
  const commitments = useCommitmentActions(plan, fadeOut);
  const changeStatus = useChangeStatus();
  const startTimer = useStartTimer();
  /** Entry ids of the commitments whose dialog is open. */
  const [shownId, show] = useState<string>();
  const [progressId, askForProgress] = useState<string>();
  const actions = useMemo<PlannerActions>(
    () => ({
      ...plan,
      ...commitments,
      startTimer,
      open(item) {
        if (item.kind === 'task') store.openView('task', item.id, 'standalone');
        else if (item.kind === 'commitment') show(item.id);
        else openLeads();
      },
      showCommitment: show,
      askForProgress,
      changeStatus: (taskId, status) => void changeStatus(taskId, status),
      snooze: (taskId, day) => fadeOut(taskId, () => plan.planFor(taskId, day)),
    }),
    [plan, commitments, startTimer, store, openLeads, changeStatus, fadeOut],
  );
  return { fadingIds, actions, dialogs: { shownId, show, progressId, askForProgress } };
}
