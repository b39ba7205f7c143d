/*
 * Shows the avatar of the person a timer belongs to and, for a user who passes isOwner, makes it
 * the trigger of a member picker. The choice is only reported through onSelect; the avatar changes
 * once the parent passes the new id back.
 */
import { useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import type { CompanyUser } from '#core/records/person.ts';
import { isOwner } from '#core/session/role.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { AddPersonAvatar } from '../../people/AddPersonAvatar.tsx';
import { MemberPicker } from '../../people/MemberPicker.tsx';
import { useActiveColleagues } from '../../people/useActiveColleagues.ts';
import { UserAvatar } from '../../people/UserAvatar.tsx';

interface TimerOwnerProps {
  readonly companyUserId: CompanyUser['id'];
  readonly isBot: boolean;
  readonly onSelect: (person: CompanyUser) => void;
}

/** Whose time it is. Those who run the company can give it to somebody else. */
export function TimerOwner({ companyUserId, isBot, onSelect }: TimerOwnerProps) {
  const { company_users, userData } = useAppContext().state;
  const [isOpen, setIsOpen] = useState(false);
  const members = useActiveColleagues();
  // Looked up among all company users and not among the members on offer, so a person missing from
  // the picker's list can still be shown.
  const person = company_users.find(({ id }) => sameId(id, companyUserId));
  const avatar = <UserAvatar user={person} isBot={isBot} />;
  if (!isOwner(userData)) return avatar;
  return (
    <MemberPicker
      visible={isOpen}
      setVisible={setIsOpen}
      users={members}
      checked={companyUserId}
      multiSelect={false}
      onSelectItem={(member) => {
        // With a single choice, the first pick ends the selection, so the picker closes before the
        // parent is told.
        setIsOpen(false);
        onSelect(member);
      }}
      renderTrigger={() => (person ? avatar : <AddPersonAvatar label="Add member" />)}
    />
  );
}
