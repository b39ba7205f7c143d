import type { ReactNode } from 'react';
import { useSelect } from '#core/store/useAppContext.ts';
import { useRoute } from './useRoute.ts';

interface ForMembersProps {
  /** Also beside a document in a window of its own. */
  readonly inWindows?: boolean;
  readonly children: ReactNode;
}

/**
 * A part of the frame for whoever is signed in. What a client gets to see has none: it is the same for everybody. Follows
 * the address alone, so that a step there draws nothing in it again.
 */
export function ForMembers({ inWindows = false, children }: ForMembersProps) {
  const isSignedIn = useSelect('userData', (userData) => userData !== undefined);
  const { isBare, isPublic } = useRoute();
  return isSignedIn && (!isBare || (inWindows && !isPublic)) && children;
}
