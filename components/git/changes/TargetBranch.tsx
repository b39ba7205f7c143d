interface TargetBranchProps {
  /** What is checked out, in the words of `currentBranches`. */
  readonly current: string | undefined;
  /** The branch that the task's work belongs to. */
  readonly ofTask?: string;
}

/** Says where a commit goes, and whether that is where the person expects it. */
export function TargetBranch({ current, ofTask }: TargetBranchProps) {
  const problem = PROBLEMS.get(current ?? 'error');
  return (
    <p className="wrap-anywhere">
      Target Branch: <span className={problem ? 'text-warning-ink' : 'font-medium'}>{problem ?? current}</span>
      {!problem && ofTask && current !== ofTask && (
        <span className="block text-warning-ink">Not the task's branch, {ofTask}</span>
      )}
    </p>
  );
}

const PROBLEMS = new Map([
  ['unknown', 'none is checked out, so nothing can be committed'],
  ['error', "couldn't be read"],
]);
