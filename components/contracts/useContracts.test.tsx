/*
 * Plugs the contracts hook into the shared edit cases, which get a way to make each change, to see
 * whether it is in view, and to load again. The mocked services answer from the state of the test
 * server: "first" moves the default from contract 1 to 2, "second" excludes the client's contract
 * 8, and "theirs" renames contract 1.
 */
import { expect, vi } from 'vitest';
import {
  getProjectContracts,
  setDefaultProjectContract,
  setExcludedContracts,
} from '#core/services/projectContracts.ts';
import { testEdits } from '#testing/editCases.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleContract } from '#testing/samples/contract.ts';
import { useContracts } from './useContracts.ts';

vi.mock('#core/services/projectContracts.ts', () => ({
  getProjectContracts: vi.fn(),
  setDefaultProjectContract: vi.fn(),
  setExcludedContracts: vi.fn(),
}));

testEdits(async (server) => {
  const own = (id: number, is_default: boolean) => sampleContract({ id, project_id: 'p1', is_default });
  // A function, so that each answer is built from what the server has when it is called.
  const lists = () => ({
    contracts: [
      { ...own(1, !server.has.has('first')), name: server.has.has('theirs') ? 'By a colleague' : 'Care' },
      own(2, server.has.has('first')),
    ],
    client_contracts: [sampleContract({ id: 8, excluded: server.has.has('second') })],
  });
  let isLookingUp = false; // the former default, for which no load is held
  vi.mocked(getProjectContracts).mockImplementation(async () =>
    isLookingUp ? { success: true, ...lists() } : server.load(lists),
  );
  // The look-up is over once the save is sent; loads from here on go through the test server
  // again.
  vi.mocked(setDefaultProjectContract).mockImplementation(() => {
    isLookingUp = false;
    return server.save('first', () => ({}));
  });
  vi.mocked(setExcludedContracts).mockImplementation(() => server.save('second', () => ({})));
  const { result, store } = renderHookInApp(() => useContracts({ projectId: 'p1' }));
  // The cases start from a loaded list, not from the first load.
  await vi.waitFor(() => expect(result.current.isKnown).toBe(true));
  return {
    isInView(change) {
      const { contracts, clientContracts } = result.current;
      if (change === 'first') return contracts.some(({ id, is_default }) => id === 2 && is_default);
      if (change === 'second') return clientContracts.some(({ excluded }) => excluded);
      return contracts.some(({ name }) => name === 'By a colleague');
    },
    change(change) {
      if (change === 'second') return result.current.exclude('p1', 8, true);
      // Set before the call, because setting a default loads the lists first and saves afterwards.
      isLookingUp = true;
      return result.current.setDefault(own(2, false));
    },
    tell: () => store.setItem('changedContract', { contract: own(1, true), isDeleted: false }),
    load: () => result.current.reload(),
  };
});
