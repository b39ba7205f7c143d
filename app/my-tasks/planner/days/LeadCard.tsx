import { usePlaces } from '#core/navigation/usePlaces.ts';
import type { PlannedLeadItem } from '#core/planning/resolvePlanItem.ts';
import { usePlannerActions } from '../state/PlannerState.ts';

interface LeadCardProps {
  readonly lead: PlannedLeadItem;
  readonly isLine: boolean;
}

/** A lead that the server has put on a day: it stays there, and leads to where it is worked on. */
export function LeadCard({ lead, isLine }: LeadCardProps) {
  const { open } = usePlannerActions();
  const { hasPage } = usePlaces();
  const Card = hasPage('/crm') ? 'button' : 'div';
  return (
    <Card
      className={`plan-card w-full ${isLine ? 'is-line' : ''}`}
      {...(Card === 'button' && { type: 'button', onClick: () => open(lead) })}
    >
      <span className="plan-card-marks">Lead</span>
      <span className="plan-card-facts">{lead.who}</span>
      <span className="plan-card-title">
        <span>{lead.title}</span>
      </span>
    </Card>
  );
}
