import { useMemo } from 'react';
import { EditTimerModal } from '#components/timers/edit/EditTimerModal.tsx';
import type { ViewPropsByType } from '../../../views.ts';

/** A timer, with its chat in front where somebody comes from there. */
export default function TimerChatDialog({ timerId, isForChat, onClose }: ViewPropsByType['timer']) {
  const timer = useMemo(() => ({ id: Number(timerId), task_id: null, task_title: null }), [timerId]);
  return <EditTimerModal timer={timer} initialTab={isForChat ? 'chat' : 'histories'} onClose={onClose} />;
}
