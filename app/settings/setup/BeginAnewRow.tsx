import { type ComponentProps, useState } from 'react';
import { leavePage } from '#core/navigation/leavePage.ts';
import type { ServiceResult } from '#core/records/result.ts';
import { BusyButton } from '#ui/forms/BusyButton.tsx';
import { useSignalUntilLeft } from '#ui/hooks/useSignalUntilLeft.ts';
import { toastFailure } from '#ui/toasts/toastFailure.ts';
import { ToolRow } from '../ToolRow.tsx';

interface BeginAnewRowProps extends Omit<ComponentProps<typeof ToolRow>, 'children'> {
  /** Of the button. */
  readonly label: string;
  readonly send: () => Promise<ServiceResult<object>>;
  readonly failureText: string;
  /** Leads to what begins anew, unless the person is at something else by then. */
  readonly onDone: (hasLeft: boolean) => void;
}

/** Starts something that the person has been through once. It leads to another page, so what was typed here is asked about first. */
export function BeginAnewRow({ label, send, failureText, onDone, ...row }: BeginAnewRowProps) {
  const signalUntilLeft = useSignalUntilLeft();
  const [isBusy, setIsBusy] = useState(false);

  async function begin(): Promise<boolean> {
    const left = signalUntilLeft();
    setIsBusy(true);
    const answer = await send();
    setIsBusy(false);
    if (answer.success) onDone(left.aborted);
    else toastFailure(answer, failureText);
    return answer.success;
  }

  return (
    <ToolRow {...row}>
      <BusyButton className="btn-secondary min-w-18" isBusy={isBusy} onClick={() => leavePage(begin, true)}>
        {isBusy ? '...' : label}
      </BusyButton>
    </ToolRow>
  );
}
