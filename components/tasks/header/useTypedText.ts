import { useRef } from 'react';
import { useOpenTask } from '../open/openTask.ts';
import { TEXT_NAMES } from '../open/typedTexts.ts';

/** A text of the open task that is saved when its field is left, where it has changed. A refused one stays in the field. */
export function useTypedText(field: 'title' | 'note') {
  const { taskData, setTaskData, saved, isDeleted, conflicts, handleAutoUpdateTask } = useOpenTask();
  const isTyped = useRef(false);
  const text = taskData[field];
  return {
    text,
    /** It stays to be copied. */
    isReadOnly: isDeleted,
    type(next: string) {
      isTyped.current = true;
      setTaskData({ [field]: next });
    },
    save() {
      const whole = field === 'title' ? text.trim() : text;
      if (whole !== text) setTaskData({ [field]: whole });
      if (conflicts.some(({ name }) => name === TEXT_NAMES[field])) return; // the person decides there
      const isRefused = saved !== undefined && whole !== (saved[field] ?? '');
      if (isTyped.current || isRefused) void handleAutoUpdateTask(field, whole);
      isTyped.current = false;
    },
  };
}
