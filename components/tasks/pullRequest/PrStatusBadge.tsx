/*
 * Shows the state of a task's pull request as a coloured badge with details on hover, and lets
 * owners merge it. The outer component only sets a key; the inner one loads the data, takes its
 * wording from describePullRequest and keeps the state of a running merge. A merge has to be
 * confirmed first. Its success is written into the loaded data, from which the badge and the
 * button are derived again, and its failure is shown beside them.
 */
import { GitMerge } from 'lucide-react';
import { type CSSProperties, useState } from 'react';
import { lightenColor, readableInk } from '#core/lib/colors.ts';
import type { Task } from '#core/records/task.ts';
import { getPullRequest, mergePullRequest } from '#core/services/pullRequests.ts';
import { isOwner } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { confirmed } from '#ui/dialogs/confirmed.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { canBeMerged, describePullRequest, pullRequestDetails } from './describePullRequest.ts';
import { namePullRequest } from './namePullRequest.ts';

interface PrStatusBadgeProps {
  readonly taskId: Task['id'];
  readonly address: string;
}

/**
 * Classes by the tone that describePullRequest gives. "stuck" has none because its colours are set
 * inline, from ORANGE.
 */
const TONES = {
  merged: 'badge-info',
  quiet: '',
  failing: 'badge-danger',
  running: 'badge-warning',
  stuck: '',
  ready: 'badge-success',
} as const;

const ORANGE = '#e8590c';

/** How a task's pull request stands; owners merge it here once it is ready. */
export function PrStatusBadge(props: PrStatusBadgeProps) {
  // Another task or address makes a new Badge, so that data, error and a merge in progress don't
  // carry over. The address has to be in the key because the request below goes by the task id
  // alone.
  return <Badge key={`${props.taskId} ${props.address}`} {...props} />;
}

function Badge({ taskId, address }: PrStatusBadgeProps) {
  const { data, change } = useRequest(taskId, (signal) => getPullRequest(taskId, signal));
  const mayMerge = useSelect('userData', isOwner);
  const isDark = useSelect('dark', Boolean);
  const [isMerging, setIsMerging] = useState(false);
  const [error, setError] = useState<string>();
  // Has to stay below the hooks, which must run in the same order on each render. Nothing is shown
  // while there is no data yet, either.
  if (!data?.enabled || !data.has_pr || !data.parsed) return null;

  async function merge() {
    const isSure = await confirmed({
      title: `Merge ${namePullRequest(address)}?`,
      message: "This can't be undone here.",
      confirmLabel: 'Merge',
      danger: false,
    });
    if (!isSure) return;
    setIsMerging(true);
    // Takes away the message of an earlier attempt, so that it doesn't stand beside a new one.
    setError(undefined);
    const answer = await mergePullRequest(taskId);
    // Setting merged is enough: it comes first in describePullRequest and makes canBeMerged false,
    // so the text changes and the button goes. An empty message counts as none and gives way to
    // "Merge failed".
    if (answer.success) change((now) => ({ ...now, status: { ...now.status, merged: true } }));
    else setError(answer.message || 'Merge failed');
    setIsMerging(false);
  }

  // The status may be missing though a pull request was found; an empty one reads "open" and can't
  // be merged.
  const pullRequest = data.status ?? {};
  const { tone, Icon, text } = describePullRequest(pullRequest);
  // The ink is chosen against this ground, so the ground has to be worked out first.
  const ground = lightenColor(ORANGE, 0.88, isDark);
  const orange: CSSProperties = { backgroundColor: ground, color: readableInk(ORANGE, ground) };
  return (
    <>
      <HoverTooltip
        text={<span className="whitespace-pre-line">{pullRequestDetails(pullRequest)}</span>}
        className={`tlm-badge flex-none ${TONES[tone]}`}
        style={tone === 'stuck' ? orange : undefined}
      >
        <Icon className="tlm-i tlm-i-12" />
        {text}
      </HoverTooltip>
      {mayMerge && canBeMerged(pullRequest) && (
        <span data-own-clicks="" className="contents">
          <button
            type="button"
            title={error ?? 'Merge this PR on GitHub'}
            className="tlm-badge tlm-target flex-none text-ink-2 inset-ring inset-ring-line hover:text-ink"
            disabled={isMerging}
            onClick={() => void merge()}
          >
            <GitMerge className={`tlm-i tlm-i-12 ${isMerging ? 'animate-spin' : ''}`} />
            {isMerging ? 'merging…' : 'merge'}
          </button>
        </span>
      )}
      {error && (
        <span role="alert" title={error} className="min-w-10 shrink truncate text-10 text-danger-ink">
          {error}
        </span>
      )}
    </>
  );
}
