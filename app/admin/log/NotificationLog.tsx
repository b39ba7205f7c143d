import { useMemo, useRef, useState } from 'react';
import { RefreshButton } from '#components/operator/RefreshButton.tsx';
import { Refreshing } from '#components/operator/Refreshing.tsx';
import { ReportFailure } from '#components/reports/ReportFailure.tsx';
import type { NotificationEvent } from '#core/records/operator.ts';
import { TextInput } from '#ui/forms/TextInput.tsx';
import { DataTable } from '#ui/lists/DataTable.tsx';
import { Pager } from '#ui/lists/Pager.tsx';
import { eventColumns } from './eventColumns.tsx';
import { EventDetails } from './EventDetails.tsx';
import { useEventLog } from './useEventLog.ts';

/** On the ground of the row above, over the line between them. */
const DETAILS = 'bg-canvas shadow-[0_-1px_0_var(--tlm-canvas)]';

/** Whom each realtime notification has reached, and why. */
export function NotificationLog() {
  const { request, filter, shown, shownChoice, page, choosePage } = useEventLog();
  const { failure, isAsking, reload } = request;
  const [opened, setOpened] = useState<NotificationEvent['id']>();
  const columns = useMemo(() => eventColumns(opened), [opened]);
  const lines = useMemo(
    () =>
      shown?.data.flatMap((event) =>
        event.id === opened
          ? [event, { id: 'details', wide: <EventDetails event={event} />, className: DETAILS }]
          : event,
      ),
    [shown, opened],
  );

  const lookOf = ({ id }: NotificationEvent) => (id === opened ? 'group' : undefined);

  const field = useRef<HTMLInputElement>(null);
  const clear = () => {
    filter.setText('');
    field.current!.focus();
  };

  const table = useRef<HTMLDivElement>(null);
  /** Whoever has read a page to its end goes on at the beginning of the next. */
  const turnPage = (chosen: number) => {
    choosePage(chosen);
    if (table.current!.getBoundingClientRect().top < 0) table.current!.scrollIntoView();
  };

  return (
    <section aria-labelledby="event-log">
      <header className="mb-3 flex min-h-8 flex-wrap items-center gap-3">
        <h2 id="event-log" className="text-16 font-semibold">
          Notification Event Log
        </h2>
        <span role="status" className="text-ink-3">
          {shown && `${shown.total} total`}
        </span>
        <span className="ml-auto flex flex-wrap items-center gap-2 max-md:ml-0 max-md:w-full">
          <label htmlFor="event-type" className="text-ink-3 max-md:w-full">
            Filter by event type:
          </label>
          <TextInput
            ref={field}
            id="event-type"
            size="sm"
            placeholder="e.g. TASK_MESSAGE"
            className={`w-50 max-md:flex-1 ${filter.text.trim() ? 'is-filtering' : ''}`}
            value={filter.text}
            onChange={({ target }) => filter.setText(target.value)}
            onKeyDown={({ key }) => key === 'Enter' && filter.searchNow()}
          />
          {filter.text && (
            <button type="button" className="tlm-btn btn-ghost" onClick={clear}>
              Clear
            </button>
          )}
          <RefreshButton request={request} />
        </span>
      </header>
      <div ref={table} className="scroll-mt-[calc(var(--app-top-offset)+12px)]">
        <Refreshing isOn={isAsking && shown !== undefined}>
          <DataTable
            label="Notification events"
            columns={columns}
            rows={lines}
            lookOf={lookOf}
            onOpen={({ id }) => setOpened(id === opened ? undefined : id)}
            empty="No notification events found."
            failure={
              failure !== undefined && (
                <ReportFailure what="the notification log" failure={failure} shown={shownChoice} onRetry={reload} />
              )
            }
          />
        </Refreshing>
      </div>
      {shown && shown.last_page > 1 && (
        <div className="mt-4 flex justify-center">
          <Pager isPlain page={page - 1} count={shown.last_page} onChoose={(chosen) => turnPage(chosen + 1)} />
        </div>
      )}
    </section>
  );
}
