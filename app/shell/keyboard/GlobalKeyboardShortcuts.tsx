import { useLocation, useNavigate } from 'react-router';
import { useNewTimer } from '#components/timers/start/useNewTimer.ts';
import { useHasCommitments } from '#core/commitments/useHasCommitments.ts';
import { raisePageEvent } from '#core/navigation/pageEvents.ts';
import { replaceQuery } from '#core/navigation/replaceQuery.ts';
import { START_STATE } from '#core/store/state.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useTracksTime } from '#core/timers/useTracksTime.ts';
import { useGlobalShortcuts } from './useGlobalShortcuts.ts';

/** The shortcuts that work on every page for whoever is signed in. */
export function GlobalKeyboardShortcuts() {
  const navigate = useNavigate();
  const { pathname } = useLocation();
  const { state, setItem, batch } = useAppContext();
  const hasCommitments = useHasCommitments();
  const tracksTime = useTracksTime();
  const startNewTimer = useNewTimer();

  function createTask() {
    const isInOwnTasks = pathname === '/my-tasks'; // where a new task is the person's, as by the header's button
    if (isInOwnTasks) raisePageEvent('menu-bar-new-task');
    else if (pathname !== '/projects') void navigate('/projects?newTask=true');
    else if (!raisePageEvent('openNewTaskModal')) replaceQuery((query) => query.set('newTask', 'true')); // it still loads
  }

  function startTimer() {
    setItem('openDrawer', 'timer');
    void startNewTimer(); // without waiting for the drawer's code
  }

  /** Until it is known who writes commitments, their keys do nothing: a shorter combination would have them. */
  const areFeaturesKnown = state.allowedFeatures !== START_STATE.allowedFeatures;
  const writeCommitment = () =>
    hasCommitments &&
    batch(() => {
      setItem('openDrawer', 'commitments');
      setItem('commitmentPreFill', {}); // about nothing yet: the composer takes the focus
    });

  useGlobalShortcuts({
    onNewTask: createTask,
    onNewCommitment: hasCommitments || !areFeaturesKnown ? writeCommitment : undefined,
    onMagicSearch: () => raisePageEvent('toggleMagicSearch'),
    onStartTimer: tracksTime ? startTimer : undefined,
  });
  return null;
}
