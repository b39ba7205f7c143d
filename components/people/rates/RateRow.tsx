import { memo } from 'react';
import { oncePerPress } from '#ui/keyboard/oncePerPress.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { passFocusOn } from '#ui/overlay/passFocusOn.ts';
import { Confidential } from '../../presentation/Confidential.tsx';
import { usePresentationMode } from '../../presentation/usePresentationMode.ts';
import { UserAvatar } from '../UserAvatar.tsx';
import { RateField } from './RateField.tsx';
import { nameOfRated, RATE_KINDS, type RatedPerson, type RateKind } from './rateKinds.ts';

interface RateRowProps {
  readonly kind: RateKind;
  readonly person: RatedPerson;
  readonly isMember: boolean;
  /** Given the membership. */
  readonly onRate: (membershipId: number, rate: number | null) => void;
  readonly onRemove: (person: RatedPerson) => unknown;
}

export const RateRow = memo(function RateRow({ kind, person, isMember, onRate, onRemove }: RateRowProps) {
  const { hides } = usePresentationMode();
  const name = nameOfRated(person);
  return (
    <tr>
      <td>
        <span className="flex items-center gap-2.5">
          <UserAvatar user={person} name={name} title={person.fullname || person.name || '[No Name]'} />
          <span className="truncate text-13">{name}</span>
        </span>
      </td>
      <td className="text-right">
        <Confidential isHidden={RATE_KINDS[kind].hiddenWith.some(hides)}>
          <RateField kind={kind} person={person} name={name} disabled={!isMember} onSaved={onRate} />
        </Confidential>
      </td>
      <td>
        <HoverTooltip text={RATE_KINDS[kind].removal} className="inline-flex">
          <button
            ref={passFocusOn}
            type="button"
            className="tlm-btn btn-ghost btn-sm text-danger-ink"
            aria-label={`Remove ${name}`}
            disabled={!isMember}
            {...oncePerPress(() => void onRemove(person))}
          >
            Remove
          </button>
        </HoverTooltip>
      </td>
    </tr>
  );
});
