import { createContext, type ReactNode, useContext, useState } from 'react';
import type { NotificationKey } from '#core/records/settings.ts';
import { getFeatureReleaseEmails, getMarketingEmails, type Subscription } from '#core/services/onboarding.ts';
import { getNotificationOverrideSummary } from '#core/services/preferences.ts';
import { loadSetupStatus } from '#core/session/loadSetupStatus.ts';
import { Edits } from '#core/store/edits.ts';
import { useAppContext } from '#core/store/useAppContext.ts';
import { useBriefly } from '#ui/hooks/useBriefly.ts';
import { useSetting } from '#ui/hooks/useSetting.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { usePreferences } from './usePreferences.ts';

const SAVED_MS = 12_000;

const tipEdits = new Edits<Subscription>('onboarding tips');
const digestEdits = new Edits<Subscription>('product digest');
const usual: Subscription = { enabled: true };

function useNotificationState(isShown: boolean) {
  const [isWanted, setIsWanted] = useState(isShown);
  if (isShown && !isWanted) setIsWanted(true);
  const { state, setItemFn } = useAppContext();
  const isSettingUp = state.userData?.setup_completed_at === null;
  const [justSaved, showSaved] = useBriefly(SAVED_MS);
  const onSaved = () => {
    showSaved();
    if (isSettingUp) void loadSetupStatus({ setItemFn }); // it may have been a step of it
  };
  const [unfolded, setUnfolded] = useState<readonly NotificationKey[]>([]);
  return {
    preferences: usePreferences(isWanted, onSaved),
    overrides: useRequest(isWanted ? 'overrides' : undefined, getNotificationOverrideSummary),
    tips: useSetting(tipEdits, getMarketingEmails, { usual, isWanted }),
    digest: useSetting(digestEdits, getFeatureReleaseEmails, { usual, isWanted }),
    /** The preferences were saved a moment ago. */
    justSaved,
    /** Whose overriding projects are listed. */
    unfolded,
    toggleProjects: (key: NotificationKey) =>
      setUnfolded((now) => (now.includes(key) ? now.filter((other) => other !== key) : [...now, key])),
  };
}

const NotificationsContext = createContext<ReturnType<typeof useNotificationState> | undefined>(undefined);

interface NotificationsProviderProps {
  /** The section is open. Nothing is loaded before it is for the first time. */
  readonly isShown: boolean;
  readonly children: ReactNode;
}

/** Stands around the whole page of settings: what was switched among the notifications outlives their section. */
export function NotificationsProvider({ isShown, children }: NotificationsProviderProps) {
  return <NotificationsContext value={useNotificationState(isShown)}>{children}</NotificationsContext>;
}

export const useNotifications = () => useContext(NotificationsContext)!;
