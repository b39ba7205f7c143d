import { useMemo } from 'react';
import { EditTimerModal } from '#components/timers/edit/EditTimerModal.tsx';
import type { ViewPropsByType } from '../../../views.ts';

/** A timer with its chat in front. */
export default function TimerChatDialog({ timerId, onClose }: ViewPropsByType['timer']) {
  const timer = useMemo(() => ({ id: Number(timerId), task_id: null, task_title: null }), [timerId]);
  return <EditTimerModal timer={timer} initialTab="chat" onClose={onClose} />;
}
