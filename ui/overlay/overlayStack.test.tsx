import { act, render, screen } from '@testing-library/react';
import { Fragment, StrictMode, Suspense, use, type ReactNode } from 'react';
import { expect, test, vi } from 'vitest';
import { useOverlayZ, useOverlayZWhen } from './overlayStack.ts';

interface OverlayProps {
  readonly name: string;
  readonly fixed?: number;
  readonly children?: ReactNode;
}

function Overlay({ name, fixed, children }: OverlayProps) {
  return (
    <div title={name} data-z={useOverlayZ(fixed)}>
      {children}
    </div>
  );
}

function Menu({ isOpen }: { readonly isOpen: boolean }) {
  return <div title="menu" data-z={useOverlayZWhen(isOpen)} />;
}

const levels = (...names: string[]) => names.map((name) => Number(screen.getByTitle(name).dataset.z));
const recorded = () => JSON.parse(sessionStorage.getItem('tlm:openOverlays') ?? '[]') as { z: number }[];

test.each([
  ['in production', Fragment],
  ['in strict mode, which draws and mounts twice', StrictMode],
])('the newest overlay is the highest, and none leaves its level behind (%s)', (_mode, Mode) => {
  const page = render(
    <Mode>
      <Overlay name="drawer">
        <Overlay name="dialog" />
      </Overlay>
      <Menu isOpen={false} />
    </Mode>,
  );
  expect(levels('drawer', 'dialog', 'menu')).toEqual([1010, 1020, 0]);

  const show = (isMenuOpen: boolean, ...names: string[]) =>
    page.rerender(
      <Mode>
        <Menu key="menu" isOpen={isMenuOpen} />
        {names.map((name) => (
          <Overlay key={name} name={name} />
        ))}
      </Mode>,
    );
  show(false);
  show(false, 'first', 'second');
  show(true, 'first', 'second');
  expect(levels('first', 'second', 'menu')).toEqual([1010, 1020, 1030]);
  show(true, 'second', 'third');
  expect(levels('second', 'menu', 'third')).toEqual([1020, 1030, 1040]);
  expect(recorded()).toHaveLength(3);

  show(false);
  expect(recorded()).toEqual([]);
  show(true);
  expect(levels('menu')).toEqual([1010]);
});

test('what opens over a fixed level lies above it, yet nothing follows one that is fixed above all', () => {
  const page = (...later: string[]) => (
    <Overlay name="dock" fixed={1100}>
      <Overlay name="help" fixed={9999} />
      {later.map((name) => (
        <Overlay key={name} name={name} />
      ))}
    </Overlay>
  );
  const { rerender } = render(page('dialog'));
  expect(levels('dock', 'help', 'dialog')).toEqual([1100, 9999, 1110]);
  rerender(page('dialog', 'question'));
  expect(levels('question')).toEqual([1120]);
});

test('600 overlays reach the ceiling, and stay there', () => {
  render(Array.from({ length: 601 }, (_, at) => <Overlay key={at} name={`${at + 1}`} />));
  expect(levels('599', '600', '601')).toEqual([6990, 7000, 7000]);
});

test('an overlay that was drawn but never shown gives its level back', async () => {
  vi.useFakeTimers();
  const never = new Promise<void>(() => {});
  const Waiting = () => use(never) as undefined;
  await act(async () => {
    render(
      <Suspense>
        <Overlay name="waiting">
          <Waiting />
        </Overlay>
      </Suspense>,
    );
  });
  expect(recorded()).not.toEqual([]);
  vi.runAllTimers();
  expect(recorded()).toEqual([]);
  vi.useRealTimers();
});
