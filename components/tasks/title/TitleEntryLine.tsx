/*
 * Draws one suggestion by its kind: people and clients with a picture or mark before the name,
 * projects as a line of their own, priorities and tags as bare text. The switch narrows `entry`,
 * so a new kind needs its own branch here or nothing is returned for it.
 */
import { ClientMark } from '../../clients/ClientMark.tsx';
import { UserAvatar } from '../../people/UserAvatar.tsx';
import { ProjectLine } from '../../projects/ProjectLine.tsx';
import type { TitleEntry } from './titleEntries.ts';

/** What a suggestion shows. */
export function TitleEntryLine({ entry }: { readonly entry: TitleEntry }) {
  switch (entry.kind) {
    case 'person':
      return (
        <>
          <UserAvatar user={entry.person} size="sm" showTooltip={false} aria-hidden />
          <span className="truncate">{entry.display}</span>
        </>
      );
    case 'project':
      return <ProjectLine project={entry.project} showClient />;
    case 'client':
      // With `||` an empty colour falls back too, not just a missing one.
      return (
        <>
          <ClientMark color={entry.client.color || '#94a3b8'} isRound />
          <span className="truncate">{entry.display}</span>
        </>
      );
    case 'priority':
    case 'tag':
      return <span className="truncate">{entry.display}</span>;
  }
}
