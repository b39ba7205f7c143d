import { renderHook } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { useSearchedProject } from './useSearchedProject.ts';

const project = (id: string, acronym: string, name: string) => ({ id, acronym, name, client_name: null });
const PROJECTS = [project('p1', 'ACRE', 'Farm Shop'), project('p2', 'ACR', 'Sign-in')];

function watch({ isChosen = false } = {}) {
  const onProject = vi.fn();
  const setText = vi.fn();
  const { rerender } = renderHook((text: string) =>
    useSearchedProject(text, setText, PROJECTS, onProject, { isChosen }),
  );
  return (text: string) => {
    setText.mockClear();
    onProject.mockClear();
    rerender(text);
    return [onProject.mock.lastCall?.[0].id, setText.mock.lastCall?.[0]];
  };
}

test.each([
  ['acr: Fix login', 'p2', 'Fix login'],
  ['Fix login :ACR ', 'p2', 'Fix login '],
  ['Fix login :farm ', 'p1', 'Fix login '],
  ['NEW: fix :ACR now', 'p2', 'NEW: fix now'],
  ['A: Fix login', undefined, undefined],
  ['Farm: Fix login', undefined, undefined],
  ['Fix login :ACR', undefined, undefined],
  ['Fix :ACR login', undefined, undefined],
])('"%s" names project %s and becomes "%s"', (text, id, title) => {
  expect(watch()(text)).toEqual([id, title]);
});

test('a word at the beginning replaces no project that is chosen; a code does', () => {
  const type = watch({ isChosen: true });
  expect(type('ACR: Fix login')).toEqual([undefined, undefined]);
  expect(type('Fix login :ACR ')).toEqual(['p2', 'Fix login ']);
});

test('the same project comes once until the text has been empty', () => {
  const type = watch();
  expect(type('ACR: Fix')).toEqual(['p2', 'Fix']);
  expect(type('Fix :ACR ')).toEqual([undefined, undefined]);
  type('');
  expect(type('Fix :ACR ')).toEqual(['p2', 'Fix ']);
});

test('a code that was all of the title stays when it is typed again or its removal is undone', () => {
  const type = watch();
  expect(type('ACR: ')).toEqual(['p2', '']);
  type('');
  expect(type('ACR: ')).toEqual([undefined, undefined]);
});
