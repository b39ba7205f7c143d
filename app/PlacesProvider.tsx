import { type ReactNode, useMemo } from 'react';
import { PlacesContext } from '#core/navigation/usePlaces.ts';
import { roleOf } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { placesFor } from './places.ts';

/** Tells all below it what this build has for the signed-in person, whose role may change. */
export function PlacesProvider({ children }: { readonly children: ReactNode }) {
  const role = useSelect('userData', roleOf);
  const places = useMemo(() => placesFor(role), [role]);
  return <PlacesContext value={places}>{children}</PlacesContext>;
}
