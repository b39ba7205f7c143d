/*
 * Lists the inbound mails for operators, with a button to read the mailbox at once and a box that
 * adds those already settled. State and actions live in useInboundMail; the page hands every card
 * its own share of them, looked up by the mail's id. Refreshing marks a list that is being
 * renewed, and Loaded inside it gets the skeleton, the empty text and the list.
 */
import { Download, Mail } from 'lucide-react';
import { useRef } from 'react';
import { OperatorPage } from '#components/operator/OperatorPage.tsx';
import { RefreshButton } from '#components/operator/RefreshButton.tsx';
import { Refreshing } from '#components/operator/Refreshing.tsx';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { Checkbox } from '#ui/forms/Checkbox.tsx';
import { LongList } from '#ui/lists/LongList.tsx';
import { useFocusInPlace } from '#ui/lists/useFocusInPlace.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { PageSpinner } from '#ui/loading/PageSpinner.tsx';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { MailCard } from './MailCard.tsx';
import { useInboundMail } from './useInboundMail.ts';

/** Where operators say on which task a mail belongs that found none by itself. */
export default function InboundMailPage() {
  const { request, isAll, setIsAll, isReading, readMailbox, busy, typed, type, place, dismiss } = useInboundMail();
  const { data, previous, isAsking, isRefused } = request;
  // Where data is missing, the previous answer still gives the count. Before the first answer
  // waiting is undefined and there is no note, whereas zero reads “0 waiting”.
  const { waiting } = data ?? previous ?? {};
  const list = useRef<HTMLDivElement>(null);
  // The ref and the returned props go on the same div, outside Refreshing and Loaded, so it isn't
  // replaced when they switch what they show.
  const focusInPlace = useFocusInPlace(list, data?.messages);

  // Refreshing is on only once there is data; before that the skeleton shows the wait. Loaded gets
  // the messages in place of the whole answer, because the cards are made from them. A mail with
  // nothing typed gets an empty string, which keeps its input controlled.
  return (
    <OperatorPage
      Icon={Mail}
      title="Email waiting to be placed"
      note={waiting !== undefined && `${waiting.toLocaleString()} waiting`}
      text="Mail that arrived but nothing said where it belonged, or whose sender may not write where it pointed. Empty is the healthy state."
      isRefused={isRefused}
      refusal={<h1 className="text-12">This page is for platform operators.</h1>}
      tools={
        <>
          <HoverTooltip text="Read the mailbox now instead of waiting for the scheduler" className="inline-flex">
            <BusyButton Icon={Download} className="btn-secondary" isBusy={isReading} onClick={() => void readMailbox()}>
              Read the mailbox
            </BusyButton>
          </HoverTooltip>
          <RefreshButton request={request} className="btn-ghost" />
        </>
      }
    >
      <label className="my-4 flex w-fit items-center gap-2">
        <Checkbox checked={isAll} onChange={({ target }) => setIsAll(target.checked)} />
        Include what was placed and dismissed
      </label>
      <div ref={list} {...focusInPlace}>
        <Refreshing isOn={(isAsking || isReading) && data !== undefined}>
          <Loaded
            request={{ ...request, data: data?.messages }}
            className="mb-4"
            skeleton={<PageSpinner />}
            empty="Nothing waiting. Every email that arrived found its way somewhere."
          >
            {(mails) => (
              <LongList label="Mails" items={mails} rowHeight={240} isMeasured gap={8}>
                {(mail) => (
                  <MailCard
                    mail={mail}
                    isBusy={busy.has(mail.id)}
                    taskId={typed.get(mail.id) ?? ''}
                    onType={(taskId) => type(mail.id, taskId)}
                    onPlace={() => void place(mail)}
                    onDismiss={() => void dismiss(mail)}
                  />
                )}
              </LongList>
            )}
          </Loaded>
        </Refreshing>
      </div>
    </OperatorPage>
  );
}
