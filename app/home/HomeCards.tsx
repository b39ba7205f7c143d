import { CircleAlert, Flag, Hourglass, Play, ReceiptText, TrendingDown } from 'lucide-react';
import { memo } from 'react';
import { useNavigate } from 'react-router';
import { Money } from '#components/presentation/Money.tsx';
import { useMoneyText } from '#components/presentation/useMoneyText.ts';
import { AddFirstProject } from '#components/projects/AddFirstProject.tsx';
import type { ClientAttention, OwnerSummary } from '#core/records/ownerSummary.ts';
import { CardColumns } from '#ui/lists/CardColumns.tsx';
import { HomeCard } from './HomeCard.tsx';
import { HomeRow } from './HomeRow.tsx';
import { HomeTaskRow } from './HomeTaskRow.tsx';

const TONES: Readonly<Record<ClientAttention['tone'], string>> = {
  at_risk: 'badge-danger',
  watch: 'badge-warning',
  healthy: 'badge-success',
};

/** The six cards; without a summary they make no claim. */
export const HomeCards = memo(function HomeCards({ summary }: { readonly summary: OwnerSummary | undefined }) {
  const { sections, totals } = summary ?? {};
  const ifKnown = (text: string) => summary && text;
  const navigate = useNavigate();
  const moneyText = useMoneyText();
  const owed = totals?.past_due_amount ?? 0;
  return (
    <CardColumns className="grid-cols-[repeat(auto-fit,minmax(max(300px,(100%-24px)/3),1fr))]">
      <HomeCard
        icon={Play}
        title="Start here"
        count={totals?.start_here}
        emptyText={ifKnown('Nothing ready to pick up right now.')}
        nextStep={
          summary && (
            <AddFirstProject
              className="tlm-btn btn-secondary btn-sm -my-0.5"
              isLikely={summary.totals.priority === 0}
              onAdded={(id) => void navigate(`/projects?id=${encodeURIComponent(id)}`)}
            />
          )
        }
      >
        {sections?.start_here.map(({ task, signals }) => (
          <HomeTaskRow key={task.id} {...task} note={signals[0]} />
        ))}
      </HomeCard>

      <HomeCard
        icon={Hourglass}
        title="Waiting on you"
        count={sections && sections.waiting_on_me.length + sections.in_review.length}
        emptyText={ifKnown('No one is blocked on you.')}
      >
        {sections?.waiting_on_me.map(({ task, days_waiting, note }) => (
          <HomeTaskRow
            key={task.id}
            {...task}
            note={days_waiting ? `${days_waiting}d` : 'waiting'}
            noteTooltip={note?.trim() ? `Waiting on you for: ${note.trim()}` : 'Someone is waiting on you for this'}
          />
        ))}
        {sections?.in_review.map((task) => (
          <HomeTaskRow key={task.id} {...task} note="in review" />
        ))}
      </HomeCard>

      <HomeCard
        icon={CircleAlert}
        title="Blocked & why"
        count={sections?.blocked.length}
        emptyText={ifKnown('Nothing stuck right now.')}
      >
        {sections?.blocked.map(({ task, signals }) => (
          <HomeTaskRow key={task.id} {...task} note={signals[0]} />
        ))}
      </HomeCard>

      <HomeCard
        icon={TrendingDown}
        title="Clients to watch"
        count={totals?.client_attention}
        emptyText={ifKnown("Every client's workload looks steady.")}
      >
        {sections?.client_attention.map(({ client, drop_pct, tone, signals }) => (
          <HomeRow
            key={client.id}
            title={client.name}
            detail={signals.join(' · ')}
            badge={
              typeof drop_pct === 'number' && (
                <span className={`tlm-badge tlm-num ${TONES[tone] ?? ''}`}>{Math.round(drop_pct)}%</span>
              )
            }
          />
        ))}
      </HomeCard>

      <HomeCard
        icon={ReceiptText}
        title="Overdue invoices"
        count={totals?.past_due}
        emptyText={ifKnown('No past-due invoices.')}
      >
        {owed > 0 && (
          <p className="px-4 pb-1 text-ink-3">
            <Money amount={owed} kind="clientRate" format="whole" className="text-28 font-semibold text-danger-ink" />{' '}
            owed
          </p>
        )}
        {sections?.past_due.map(({ client, total_owed, unapplied, oldest_days }) => (
          <HomeRow
            key={client.id}
            title={client.name}
            {...(unapplied && { detail: `${moneyText(unapplied, 'clientRate')} not applied yet` })}
            note={
              <span className="tlm-num">
                <Money amount={total_owed} kind="clientRate" format="whole" /> · {oldest_days}d
              </span>
            }
          />
        ))}
      </HomeCard>

      <HomeCard
        icon={Flag}
        title="Top priority, all clients"
        count={totals?.priority}
        emptyText={ifKnown('Nothing on the board.')}
      >
        {sections?.priority.map(({ task, signals }) => (
          <HomeTaskRow key={task.id} {...task} note={signals[0]} />
        ))}
      </HomeCard>
    </CardColumns>
  );
});
