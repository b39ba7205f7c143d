import { useContext } from 'react';
import { StoreContext, useAppContext } from '#core/store/useAppContext.ts';

/** Guests read what is attached; the team alone changes it, and says what it is for. */
export function useMayEditFiles(): boolean {
  const isInApp = useContext(StoreContext) !== undefined;
  const context = useAppContext();
  return !isInApp || context.state.userData?.role !== 'guest_user';
}
