/*
 * Picks, by the kind of a chat, what is drawn before its title: people, a project badge or a
 * coloured chip. `chatMark` works from the entry alone, except for tasks, where the project and
 * the client's colour passed in fill what the entry lacks. The chip of a timer gets its text from
 * `workedTime`.
 */
import type { BadgeProject } from '#components/projects/ProjectBadge.tsx';
import { DEFAULT_CLIENT_COLOR, getTextColor } from '#core/lib/colors.ts';
import type { ChatEntry } from '#core/records/chatEntry.ts';
import { shortDurationLabel } from '#core/timers/shortDurationLabel.ts';

/** What stands before the title of a chat and tells its kind; none where nothing is known. */
export interface ChatMark {
  readonly people?: NonNullable<ChatEntry['participants']>;
  readonly project?: BadgeProject;
  readonly chip?: {
    readonly text: string;
    readonly color: string;
    readonly textColor: string;
    readonly title?: string;
  };
}

const INVOICE_COLORS: Readonly<Record<string, string>> = { paid: '#10B981', sent: '#F59E0B' };

/** `known` is the project of a task as far as the page has it, `clientColor` that of its client. */
export function chatMark(entry: ChatEntry, known?: BadgeProject, clientColor?: string | null): ChatMark {
  const { chat_type = 'task', participants = [], acronym, client_name, client_color, project_name } = entry;
  switch (chat_type) {
    case 'direct':
      // `slice` gives an empty list where there are no participants; an index would put undefined
      // into it.
      return { people: participants.slice(0, 1) };
    case 'group':
      return { people: participants };
    case 'project':
      return { project: { acronym, client_name, client_color, name: project_name || '' } };
    case 'invoice': {
      const statusColor = INVOICE_COLORS[entry.status ?? ''];
      const color = client_color || statusColor || DEFAULT_CLIENT_COLOR;
      // White goes with the status colours alone. A client's own colour wins over the status, so a
      // paid invoice with #ffffff gets the #303030 of `getTextColor`.
      const textColor = !client_color && statusColor ? 'white' : getTextColor(color);
      return {
        chip: { text: entry.invoice_number ? `#${entry.invoice_number}`.slice(0, 8) : 'INV', color, textColor },
      };
    }
    case 'timer': {
      const color = entry.project_color || entry.owner_color || DEFAULT_CLIENT_COLOR;
      const title = project_name ? `${project_name} timer` : 'Timer';
      return { chip: { text: workedTime(entry), color, textColor: getTextColor(color), title } };
    }
    case 'task': {
      // A client's name or colour alone makes no badge.
      if (!acronym && !project_name && !known) return {};
      // `||` lets empty strings fall back too, not just missing values.
      const name = project_name || known?.name || '';
      return {
        project: {
          acronym: acronym || known?.acronym,
          name,
          client_name: client_name || known?.client_name,
          client_color: client_color || clientColor || known?.client_color,
        },
      };
    }
  }
}

function workedTime({ status, duration, restarted_at = null }: ChatEntry): string {
  if (duration === undefined) return '—'; // a pin doesn't tell
  // Any status but "running", a missing one too, counts as paused.
  return shortDurationLabel({
    status: status === 'running' ? 'running' : 'paused',
    duration,
    created_at: '',
    restarted_at,
  });
}
