import { useState } from 'react';
import { useOperatorRequest } from '#components/operator/useOperatorRequest.ts';
import { getNotificationEventLogs } from '#core/services/operator.ts';
import { useSearchText } from '#ui/browse/useSearchText.ts';

interface Choice {
  /** From 1. */
  readonly page: number;
  /** A part of the event's type; empty for all. */
  readonly type: string;
}

const describe = ({ page, type }: Choice) => `page ${page}${type && ` of “${type}”`}`;

/** One page of the log at a time. While another one loads, and when that fails, the page before it stays. */
export function useEventLog() {
  const [choice, setChoice] = useState<Choice>({ page: 1, type: '' });
  const filter = useSearchText(choice.type, (type) => setChoice({ page: 1, type }));
  const request = useOperatorRequest(JSON.stringify(choice), (signal) => {
    const { page, type } = choice;
    return getNotificationEventLogs({ page, ...(type && { event_type: type }) }, signal);
  });
  const { data, previous, previousKey, failure, reload } = request;
  const shown = data ?? previous;
  const page = data?.current_page ?? (failure === undefined ? choice.page : (previous?.current_page ?? choice.page));
  return {
    request,
    filter,
    shown,
    /** What these entries are, where others were asked for. */
    shownChoice: data || previousKey === undefined ? undefined : describe(JSON.parse(previousKey) as Choice),
    page,
    choosePage(chosen: number) {
      if (chosen === choice.page) void reload(); // it has failed
      else setChoice({ ...choice, page: chosen });
    },
  };
}
