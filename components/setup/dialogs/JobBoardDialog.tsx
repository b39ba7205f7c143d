import { Pin } from 'lucide-react';
import { useContext, useState } from 'react';
import { changeCompanySettings, loadCompanySettings } from '#core/company/changeCompanySettings.ts';
import { isEqualObject } from '#core/lib/equality.ts';
import { StoreContext } from '#core/store/useAppContext.ts';
import { Loaded } from '#ui/loading/Loaded.tsx';
import { useRequest } from '#ui/loading/useRequest.ts';
import { FadeOut } from '#ui/overlay/FadeOut.tsx';
import { offerUndoUntilDone } from '#ui/toasts/offerUndoUntilDone.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { toastError } from '#ui/toasts/toasts.ts';
import type { SetupDialogProps } from '../setupDialogs.ts';
import { CardDialog } from './CardDialog.tsx';
import { ChoiceList } from './ChoiceList.tsx';
import { finishCard } from './finishCard.ts';
import { JOB_BOARD_CHOICES, jobBoardChoice, type JobBoardKey, jobBoardSettings } from './jobBoardChoices.ts';

const NOT_SAVED = "Couldn't save Job Board setting";

/** Decides for the whole company whether people may take work themselves. It begins with what another owner has decided. */
export default function JobBoardDialog(props: SetupDialogProps) {
  return (
    <FadeOut isOpen={props.isOpen} ms={300}>
      <JobBoardForm {...props} />
    </FadeOut>
  );
}

function JobBoardForm(props: SetupDialogProps) {
  const store = useContext(StoreContext)!;
  const request = useRequest('company settings', (signal) => loadCompanySettings(store, signal));
  const present = request.data && jobBoardSettings(request.data.companySettings ?? {});
  const [picked, setPicked] = useState<JobBoardKey>();
  const chosen = picked ?? (present && jobBoardChoice(present));

  async function save() {
    const { settings } = JOB_BOARD_CHOICES.find(({ key }) => key === chosen)!;
    const newest = await loadCompanySettings(store);
    if (!newest.success) return toastFailure(newest, NOT_SAVED);
    const before = jobBoardSettings(newest.companySettings ?? {});
    if (!isEqualObject(before, present!) && !isEqualObject(before, settings)) {
      request.change(() => newest);
      setPicked(undefined);
      return toastError('Somebody else has just changed this. Look again.');
    }
    const answer = await changeCompanySettings(store, settings);
    if (!answer.success) return toastFailure(answer, NOT_SAVED);
    if (!isEqualObject(before, settings)) {
      offerUndoUntilDone({
        message: 'Job Board changed',
        undo: () => changeCompanySettings(store, before),
        failureText: "Couldn't bring back the former Job Board setting",
      });
    }
    await finishCard('job-board', props);
  }

  return (
    <CardDialog
      title="Turn on the Job Board"
      icon={Pin}
      isChanged={false}
      onClose={props.onClose}
      save={save}
      saveLabel="Use this"
      canSave={chosen !== undefined}
      failureText={NOT_SAVED}
      note="You can change this any time under Settings → Company."
    >
      <Loaded
        request={request}
        skeleton={
          <div className="grid gap-2">
            {JOB_BOARD_CHOICES.map(({ key }) => (
              <div key={key} className="tlm-skeleton h-20 rounded-[10px]" />
            ))}
          </div>
        }
      >
        {() => <ChoiceList label="Job Board" choices={JOB_BOARD_CHOICES} chosen={chosen!} onChoose={setPicked} />}
      </Loaded>
    </CardDialog>
  );
}
