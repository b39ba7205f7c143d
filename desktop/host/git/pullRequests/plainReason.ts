import { unpushedSubmodules } from './unpushedSubmodules.ts';

const NO_CONNECTION =
  /could not resolve host|no such host|no route to host|network is (unreachable|down)|connection (was )?(refused|reset)|(connection|operation) timed out|handshake timeout|(failed|couldn't) to connect|error connecting to|did not answer within/i;

/** What git prints, by what it means to the person who is to do something about it. */
const REASONS: readonly (readonly [RegExp, string])[] = [
  [NO_CONNECTION, 'The remote does not answer. Check your connection to the internet.'],
  [
    /permission denied \(|permission to .* denied|authentication failed|could not read (username|password)|repository not found|host key verification failed|returned error: 40[13]/i,
    'The remote gives git no access. Check that you are signed in there, and may push.',
  ],
  [
    /\((non-fast-forward|fetch first)\)/,
    'The remote has commits on this branch that this machine lacks. Pull them first.',
  ],
  [/\[remote rejected\].*\((.*)\)/, 'The remote refuses the push: $1'],
];

/** Why a repository's branch could not be published; in git's own words where we know none that are plainer. */
export function plainReason(text: string): string {
  const submodules = unpushedSubmodules(text);
  if (submodules.length > 0) {
    return `Some of its submodules have commits that no remote has. Push these submodules first: ${submodules.join(', ')}.`;
  }
  for (const [pattern, reason] of REASONS) {
    const found = pattern.exec(text);
    if (found) return reason.replace('$1', () => found[1] ?? '');
  }
  return text;
}

export const isWithoutConnection = (text: string): boolean => NO_CONNECTION.test(text);
