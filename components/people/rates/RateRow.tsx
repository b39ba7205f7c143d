import { memo } from 'react';
import type { ProjectMember } from '#core/records/project.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { UserAvatar } from '../UserAvatar.tsx';
import { Confidential } from '../../presentation/Confidential.tsx';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { RateField } from './RateField.tsx';

interface RateRowProps {
  readonly member: ProjectMember;
  /** Somebody who was just taken out stays in the list until it is loaded again. */
  readonly isMember: boolean;
  /** Given the membership. */
  readonly onRate: (membershipId: number, rate: number | null) => void;
  readonly onRemove: (member: ProjectMember) => unknown;
}

export const RateRow = memo(function RateRow({ member, isMember, onRate, onRemove }: RateRowProps) {
  const { hides } = usePresentationMode();
  const name = member.fullname || member.name || `User ${member.id}`;
  return (
    <tr>
      <td>
        <span className="flex items-center gap-2.5">
          <UserAvatar user={member} name={name} title={member.fullname || member.name || '[No Name]'} />
          <span className="truncate text-13">{name}</span>
        </span>
      </td>
      <td className="w-40">
        <Confidential isHidden={hides('workerRate')}>
          <RateField member={member} name={name} disabled={!isMember} onSaved={onRate} />
        </Confidential>
      </td>
      <td className="w-24">
        <HoverTooltip text="Take out of the project" className="inline-flex">
          <button
            type="button"
            className="tlm-btn btn-ghost btn-sm text-danger-ink"
            aria-label={`Remove ${name}`}
            disabled={!isMember}
            onClick={() => onRemove(member)}
          >
            Remove
          </button>
        </HoverTooltip>
      </td>
    </tr>
  );
});
