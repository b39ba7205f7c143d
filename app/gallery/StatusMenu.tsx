/*
 * Shows the status menu in its variants, side by side. One status is shared: a pick in any menu
 * sets it, and the menus bound to it follow together.
 */
import { useState } from 'react';
import { StatusMegaMenu } from '#components/tasks/status/StatusMegaMenu.tsx';
import { statuses } from '#testing/samples/agency.ts';
import type { SectionProps } from './sections.ts';
import { Specimen } from './Specimen.tsx';

export default function StatusMenu({ isDark }: SectionProps) {
  const [status, setStatus] = useState('in-progress');
  // Spread before a variant's own props, so these win: the menu without a workflow replaces the
  // lists by an empty array. The last two menus have a fixed status and keep it after a pick.
  const shared = { statusLists: statuses, onSelect: setStatus, dark: isDark };
  return (
    <>
      <Specimen label="The company's workflow; the next step is suggested">
        <StatusMegaMenu status={status} {...shared} />
      </Specimen>
      <Specimen label="Limited by the project; room for whoever changed it; deleted; no workflow; a status it lacks">
        <StatusMegaMenu status={status} {...shared} taskProject={{ status_list: 'open,in-progress,completed' }} />
        <StatusMegaMenu status={status} {...shared} hasStatusChangedBy />
        <StatusMegaMenu status={status} {...shared} disabled />
        <StatusMegaMenu status="" {...shared} statusLists={[]} />
        <StatusMegaMenu status="waits-for-the-printing-house" {...shared} />
      </Specimen>
    </>
  );
}
