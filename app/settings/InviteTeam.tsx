import { UserPlus } from 'lucide-react';
import { useState } from 'react';
import { InviteTeamModal } from '#components/people/InviteTeamModal.tsx';
import { SettingsCard } from '#ui/SettingsCard.tsx';

export default function InviteTeam() {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <SettingsCard title="Invite your team" text="Send several people a link by email to join your company.">
      <button type="button" className="tlm-btn btn-primary" onClick={() => setIsOpen(true)}>
        <UserPlus className="tlm-i" />
        Invite team
      </button>
      <InviteTeamModal isOpen={isOpen} onClose={() => setIsOpen(false)} />
    </SettingsCard>
  );
}
