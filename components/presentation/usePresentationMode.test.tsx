import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { UserData } from '#core/records/person.ts';
import { createAppStore } from '#core/store/createAppStore.ts';
import type { AppState } from '#core/store/state.ts';
import { StoreProvider } from '#core/store/StoreProvider.tsx';
import { usePresentationMode } from './usePresentationMode.ts';

function renderMode(
  role: UserData['role'],
  user_role: UserData['role'],
  presentationMode: AppState['presentationMode'],
) {
  const store = createAppStore({ userData: { role, companyUser: { user_role } } as UserData, presentationMode });
  const { result } = renderHook(usePresentationMode, {
    wrapper: ({ children }) => <StoreProvider store={store}>{children}</StoreProvider>,
  });
  return { store, result };
}

test('an owner goes from off through both audiences and back', () => {
  const { result } = renderMode('user', 'admin', 'off');
  const seen = [1, 2, 3].map(() => {
    act(() => result.current.cycle());
    const { mode, label, isOn, hideProfit, hideWorkerRates, hideClientRates } = result.current;
    return [mode, label, isOn, hideProfit, hideWorkerRates, hideClientRates];
  });
  expect(seen).toEqual([
    ['client', 'Client-safe', true, true, true, false],
    ['worker', 'Worker-safe', true, true, false, true],
    ['off', 'Off', false, false, false, false],
  ]);
  act(() => result.current.setMode('client'));
  act(() => result.current.setMode('everybody'));
  expect(result.current.mode).toBe('off');
});

test('for everybody else it is off and stays as it is', () => {
  const { store, result } = renderMode('user', 'user', 'worker');
  expect(result.current.mode).toBe('off');
  act(() => result.current.cycle());
  act(() => result.current.setMode('client'));
  expect(store.now().presentationMode).toBe('worker');
});
