import type { FunctionComponent } from 'react';
import type { NewLeadActivity } from '#core/services/leads.ts';
import type { OpenLead } from '../useOpenLead.ts';

export type LogType = NewLeadActivity['type'];

interface LogFormProps {
  readonly open: OpenLead;
  readonly type: LogType;
  readonly onChooseType: (type: LogType) => void;
}

/** Notes what happened with a lead. */
export const LogForm: FunctionComponent<LogFormProps> = () => null;
