import { act } from '@testing-library/react';
import { expect, test } from 'vitest';
import type { UserData } from '#core/records/person.ts';
import type { AppState } from '#core/store/state.ts';
import { renderHookInApp } from '#testing/renderInApp.tsx';
import { sampleUserData } from '#testing/samples/person.ts';
import { usePresentationMode } from './usePresentationMode.ts';

function renderMode(
  role: UserData['role'],
  user_role: UserData['role'],
  presentationMode: AppState['presentationMode'],
) {
  const userData = sampleUserData({ role, companyUser: { user_role } });
  return renderHookInApp(usePresentationMode, { state: { userData, presentationMode } });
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
