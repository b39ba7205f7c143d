import { useContext, useMemo, useState } from 'react';
import { sameId } from '#core/lib/sameId.ts';
import { roleOf } from '#core/session/role.ts';
import { StoreContext, useSelect, useStoreEvent } from '#core/store/useAppContext.ts';
import { useCatchUp } from '#ui/hooks/useCatchUp.ts';
import { useRequest } from '#ui/loading/useRequest.ts';
import { useIsGuest } from '../people/useIsGuest.ts';
import { contractActions } from './contractActions.ts';
import { type ContractLists, type ContractPlace, loadLists, useContractLists } from './contractLists.ts';

const NONE: Omit<ContractLists, 'place'> = { contracts: [], clientContracts: [] };

/**
 * The contracts of a project or a client, or those of a month ("YYYY-MM"), and all that can be done to them. Whoever shows
 * a contract shows the same one, wherever it is changed. Guests have none.
 */
export function useContracts({ projectId, clientId, month }: ContractPlace) {
  const store = useContext(StoreContext)!;
  const isGuest = useIsGuest();
  const isNamed = !isGuest && Boolean(projectId || clientId || month);
  const place = useMemo<ContractPlace>(() => ({ projectId, clientId, month }), [projectId, clientId, month]);
  const key = isNamed ? JSON.stringify(place) : undefined;
  const lists = useContractLists(isNamed ? place : undefined);

  // A project inherits from its client, which can change. One that is gone from the list may be deleted.
  const listedClientId = useSelect('projects', (all) => all.find(({ id }) => sameId(id, projectId))?.client_id);
  const [inherited, setInherited] = useState({ key, clientId: listedClientId });
  const hasOtherClient = listedClientId !== undefined && listedClientId !== inherited.clientId;
  if (inherited.key !== key || hasOtherClient) setInherited({ key, clientId: listedClientId });
  const role = useSelect('userData', roleOf); // what contracts cost is for owners
  const { failure, reload } = useRequest(key && `${key} ${inherited.clientId} ${role}`, () => loadLists(store, place));
  useCatchUp(() => void reload());
  useStoreEvent('changedContract', ({ contract }) => {
    const isOurs = projectId
      ? !contract.project_id || sameId(contract.project_id, projectId)
      : month || (!contract.project_id && sameId(contract.client_id, clientId));
    if (isOurs) void reload();
  });

  // What stays in view until another month is there.
  const [knownPlace, setKnownPlace] = useState(place);
  if (lists && knownPlace !== place) setKnownPlace(place);
  const previous = useContractLists(lists || !knownPlace.month ? undefined : knownPlace);

  const actions = useMemo(() => contractActions(store), [store]);
  return {
    ...(lists ?? NONE),
    ...actions,
    /** Whether the lists are there. */
    isKnown: lists !== undefined,
    isLoading: isNamed && !lists && failure === undefined,
    failure,
    reload,
    /** The month that was in view before, as long as the present one isn't known: `place.month` says which. */
    previous,
  };
}
