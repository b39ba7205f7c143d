import { act, render, screen } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { followServer } from '#core/lib/clock.ts';
import { OneTimeCode } from './OneTimeCode.tsx';

afterEach(() => void vi.useRealTimers());

test("the code follows the server's clock by itself, and turns red before it ends", async () => {
  vi.useFakeTimers({ now: 1_111_111_000_400 });
  followServer(1_111_111_103_000, 0); // this machine is late by more than a minute
  const drawn = vi.fn();
  function Login() {
    drawn();
    return <OneTimeCode secret="gezd gnbv gy3t qojq gezd gnbv gy3t qojq" />;
  }
  render(<Login />);
  const pass = (ms: number) => act(async () => vi.advanceTimersByTime(ms));

  await pass(500);
  screen.getByText('081 804');
  expect(screen.getByText('6s').className).not.toContain('danger');
  await pass(1000);
  expect(screen.getByText('5s').closest('.text-danger-ink')).not.toBeNull();
  await pass(4900);
  screen.getByText('1s');
  await pass(100);
  screen.getByText('050 471');
  screen.getByText('30s');
  expect(drawn).toHaveBeenCalledTimes(1);
});
