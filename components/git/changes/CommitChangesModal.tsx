/*
 * Opens a dialog about a project's changed files and waits for the decision. The
 * useChangesDecision hook holds the repositories, the running work and its outcome; the dialog
 * works out from them which fields and buttons to show, and sends choices back through the hook's
 * methods. When the hook reports a decision, the typed message is forgotten, the decision is
 * stored by askAboutChanges and the dialog closes, which lets the caller go on. The value of
 * `before`, which says what the question holds up, changes the buttons and what giving up means.
 */
import { type KeyboardEvent, useEffect, useId, useState } from 'react';
import { callToQuestion } from '#core/desktop/callToQuestion.ts';
import type { PublishTarget } from '#core/desktop/git.ts';
import { Dialog } from '#ui/dialogs/Dialog.tsx';
import { DialogHead } from '#ui/dialogs/DialogHead.tsx';
import { openDialog } from '#ui/dialogs/openDialog.ts';
import { InputLabel } from '#ui/forms/InputLabel.tsx';
import { TextArea } from '#ui/forms/TextArea.tsx';
import { useDraft } from '#ui/hooks/useDraft.ts';
import { useUnsavedChangesGuard } from '#ui/hooks/useUnsavedChangesGuard.ts';
import { FailureNotice } from '#ui/loading/FailureNotice.tsx';
import { Spinner } from '#ui/loading/Spinner.tsx';
import { bringIntoView } from '#ui/overlay/bringIntoView.ts';
import { HoverTooltip } from '#ui/overlay/HoverTooltip.tsx';
import { takeFocus } from '#ui/overlay/takeFocus.ts';
import { ConfiguredRepositories } from '../ConfiguredRepositories.tsx';
import { changedOnes, filesOn } from './changedFiles.ts';
import { commitMessagePlace } from './commitMessagePlace.ts';
import { describeNext, type NextSteps } from './describeNext.ts';
import { OperationProgress } from './OperationProgress.tsx';
import { publishTargets } from './publishTargets.ts';
import { RepositoryFiles } from './RepositoryFiles.tsx';
import { TargetBranch } from './TargetBranch.tsx';
import { type ChangedProject, type ChangesDecision, useChangesDecision } from './useChangesDecision.ts';

export interface ChangesDialog extends ChangedProject, NextSteps {
  readonly title: string;
  readonly description: string;
}

/**
 * Asks what becomes of the changed files of a project, and does it. Resolves to what the person decided; after a sign-out
 * to a refusal, so that nothing is done in their name.
 */
export async function askAboutChanges(question: ChangesDialog): Promise<ChangesDecision> {
  // Comes before the wait below, as nothing after openDialog runs until the dialog is gone.
  callToQuestion({ title: question.title, text: question.description });
  // The answer that stands if the dialog goes away without onDecide having been called: no leave
  // to go on, and no commits.
  let decision: ChangesDecision = { mayGoOn: false, commits: [] };
  await openDialog((close) => (
    <CommitChangesModal
      {...question}
      onDecide={(made) => {
        // Stored before closing, so that the return below finds the decision made and not the
        // refusal.
        decision = made;
        close();
      }}
    />
  ));
  return decision;
}

interface CommitChangesModalProps extends ChangesDialog {
  /**
   * Ends the question. The dialog doesn't close itself; whoever handles this has to do it.
   */
  readonly onDecide: (decision: ChangesDecision) => void;
}

/**
 * Put before the person by the guard when giving up would lose a typed message.
 */
const WITHOUT_COMMIT = {
  title: 'Close without a commit?',
  message: 'The message that you typed will be lost. Your files stay as they are.',
  confirmLabel: 'Discard message',
};

function CommitChangesModal({ onDecide, ...question }: CommitChangesModalProps) {
  const { title, description, branch, configured, before } = question;
  // Both values get the checkout buttons, which are cancel, stash and, with a known branch, force.
  // Other values get the skip button in their place.
  const isBeforeCheckout = before === 'checkout' || before === 'switch';
  // Kept over a reload, after which the question is asked again.
  const {
    draft: message = '',
    type: setMessage,
    end: forgetMessage,
  } = useDraft(commitMessagePlace(question.projectId));
  // The callback runs when the hook has a decision. The draft is forgotten there, so that an
  // answered question doesn't offer its old message the next time. What isn't named here stays
  // together in `decision`, whose methods the buttons call.
  const { repositories, steps, doing, failure, isApplied, ...decision } = useChangesDecision(question, (made) => {
    forgetMessage();
    onDecide(made);
  });
  const descriptionId = useId();
  const messageId = useId();

  // `doing` is both flag and text: undefined at rest, otherwise the words shown beside the
  // spinner.
  const isBusy = doing !== undefined;
  // One file set to commit in one of the repositories is enough to ask for a message and to show
  // the commit button.
  const hasToCommit = filesOn(repositories, 'commit').length > 0;
  // A message counts only while it can still be used. If the last file is switched from commit to
  // stash, or the actions have been applied, the field is gone and the guard is told that nothing
  // would be lost.
  const hasMessage = hasToCommit && !isApplied && message.trim() !== '';
  // Shared by the button and the keyboard shortcut, so neither starts a commit with a blank
  // message or while other work is running.
  const canCommit = hasMessage && !isBusy;
  const changed = changedOnes(repositories);
  // Decides where the target is shown. If the changed repositories are on main and main, it stands
  // once at the top; with main and dev, it stands beside each changed repository. For an empty
  // list `every` gives true without reading changed[0], and the line at the top has its own test
  // for that.
  const hasOneTarget = changed.every((repository) => repository.branch === changed[0]!.branch);
  // The targets are an empty list at first, so this text is worked out without them and again once
  // they have come.
  const next = describeNext(question, repositories, useTargets(question));
  // With neither commit nor stash chosen, only ignore and discard are left, which is what the
  // notice says. Having no files at all gives true as well.
  const isAllLeft = filesOn(repositories, 'commit', 'stash').length === 0;
  const guard = useUnsavedChangesGuard(hasMessage, WITHOUT_COMMIT);
  // Serves each way of closing the dialog. Only before a stop does `end` get true; giving up a
  // checkout passes false, so it differs from the Continue button, which passes true.
  const giveUp = () => guard(() => decision.end(before === 'stop')); // then nothing waits for it
  const commitOnEnter = (event: KeyboardEvent) => {
    // Enter alone still makes a new line in the message; Cmd or Ctrl has to be held to commit.
    if (event.key !== 'Enter' || !(event.metaKey || event.ctrlKey)) return;
    // Stands before the test of canCommit, so the shortcut adds no line break even when it can't
    // commit.
    event.preventDefault();
    if (canCommit) void decision.commit(message);
  };

  return (
    <Dialog name={title} describedBy={descriptionId} isBusy={isBusy} onClose={giveUp} className="w-180">
      <DialogHead title={title} isBusy={isBusy} onClose={giveUp} />
      <div className="tlm-scrollbar flex flex-col gap-4 overflow-y-auto px-6 py-4 *:shrink-0">
        <div>
          {changed[0] && hasOneTarget && <TargetBranch current={changed[0].branch} ofTask={branch} />}
          <p id={descriptionId} className="text-ink-2">
            {description}
          </p>
        </div>

        <ConfiguredRepositories repositories={configured} />

        <section>
          <h3 className="font-semibold">Uncommitted changes in:</h3>
          <ul>
            {repositories.map((repository) => (
              <RepositoryFiles
                key={repository.name}
                repository={repository}
                target={
                  !hasOneTarget &&
                  changed.includes(repository) && <TargetBranch current={repository.branch} ofTask={branch} />
                }
                isDisabled={isBusy || isApplied}
                onChoose={(path, action) => decision.choose({ repo: repository.name, path }, action)}
              />
            ))}
          </ul>
        </section>

        {hasToCommit && !isApplied && (
          <div>
            <InputLabel htmlFor={messageId}>Commit Message</InputLabel>
            <TextArea
              id={messageId}
              rows={3}
              placeholder="Enter commit message..."
              aria-describedby={`${messageId}-hint`}
              isFocused
              value={message}
              onChange={(event) => setMessage(event.target.value)}
              onKeyDown={commitOnEnter}
            />
            <span id={`${messageId}-hint`} className="tlm-hint">
              Press Cmd+Enter to commit quickly
            </span>
          </div>
        )}
        {isAllLeft && !isApplied && (
          <p className="text-ink-2">All files are set to ignore or discard. No commit will be performed.</p>
        )}
        {failure && (
          <FailureNotice ref={bringIntoView} className="whitespace-pre-line">
            {failure}
          </FailureNotice>
        )}
        {steps.length > 0 && <OperationProgress steps={steps} isBusy={isBusy} />}
        {isBusy && (
          <p ref={bringIntoView} role="status" className="flex items-center gap-2 text-ink-2">
            <Spinner /> {doing}
          </p>
        )}
      </div>

      {next && <p className="px-6 pt-1 pb-3 text-ink-2 wrap-anywhere">{next}</p>}
      <div className="tlm-dialog-foot">
        {isBeforeCheckout && (
          <>
            <button type="button" className="tlm-btn btn-ghost mr-auto" disabled={isBusy} onClick={giveUp}>
              Cancel Checkout
            </button>
            {branch && (
              <HoverTooltip text="Discard all uncommitted changes and checkout (cannot be undone!)">
                <button
                  type="button"
                  className="tlm-btn btn-ghost text-danger-ink"
                  disabled={isBusy}
                  onClick={() => decision.forceCheckout(branch)}
                >
                  Force Checkout
                </button>
              </HoverTooltip>
            )}
            <button type="button" className="tlm-btn btn-secondary" disabled={isBusy} onClick={decision.stashAll}>
              Stash & Continue
            </button>
          </>
        )}
        {isApplied ? (
          <>
            {before !== 'stop' && (
              <button type="button" className="tlm-btn btn-secondary" disabled={isBusy} onClick={giveUp}>
                Close
              </button>
            )}
            <button
              ref={takeFocus}
              type="button"
              className="tlm-btn btn-primary"
              disabled={isBusy}
              onClick={() => decision.end(true)}
            >
              {isBeforeCheckout ? 'Continue with Checkout' : 'Continue'}
            </button>
          </>
        ) : (
          <>
            {!isBeforeCheckout && (
              <button type="button" className="tlm-btn btn-secondary" disabled={isBusy} onClick={decision.skip}>
                Skip (Don't Commit)
              </button>
            )}
            {hasToCommit ? (
              <button
                type="button"
                className="tlm-btn btn-primary"
                disabled={!canCommit}
                onClick={() => decision.commit(message)}
              >
                {isBeforeCheckout ? 'Commit & Continue' : 'Commit Changes'}
              </button>
            ) : (
              <button type="button" className="tlm-btn btn-primary" disabled={isBusy} onClick={decision.skip}>
                Apply Actions & Continue
              </button>
            )}
          </>
        )}
      </div>
    </Dialog>
  );
}

/** Where the task's branch can be pushed. The question does not wait for it, as a remote may have to be asked. */
function useTargets({ branch, projectId }: ChangesDialog): readonly PublishTarget[] {
  // Stays empty until the first answer, so the dialog can be drawn and used in the meantime.
  const [targets, setTargets] = useState<readonly PublishTarget[]>([]);
  // Asks again when the branch or the project changes. `void` drops the promise, because React
  // accepts only a cleanup function or nothing from an effect.
  useEffect(() => void publishTargets(branch, projectId).then(setTargets), [branch, projectId]);
  return targets;
}
