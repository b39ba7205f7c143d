import { act, screen, waitFor } from '@testing-library/react';
import userEvent from '@testing-library/user-event';
import { type ReactNode, useEffect, useState } from 'react';
import { Link, Route, Routes } from 'react-router';
import { expect, test } from 'vitest';
import { renderInApp } from '#testing/renderInApp.tsx';
import { usePageHeading } from './usePageHeading.ts';

let finishLoading: () => void;

function LongReport() {
  const [isLoading, setIsLoading] = useState(true);
  useEffect(() => void (finishLoading = () => act(() => setIsLoading(false))), []);
  return isLoading ? <p>Loading</p> : <h1>Days</h1>;
}

function Frame({ children }: { readonly children: ReactNode }) {
  const page = usePageHeading();
  return (
    <>
      {['/home', '/home?tab=2', '/days', '/search'].map((path) => (
        <Link key={path} to={path}>
          {path}
        </Link>
      ))}
      <button>Timer</button>
      <div ref={page}>{children}</div>
    </>
  );
}

function open() {
  renderInApp(
    <Frame>
      <Routes>
        <Route path="/home" element={<h1 data-title="Home">What needs you</h1>} />
        <Route path="/days" element={<LongReport />} />
        <Route
          path="/search"
          element={
            <>
              <h1>Search</h1>
              {/* oxlint-disable-next-line jsx-a11y/no-autofocus -- what it is about */}
              <input autoFocus />
            </>
          }
        />
      </Routes>
    </Frame>,
    { path: '/home' },
  );
}

const go = (path: string) => userEvent.click(screen.getByRole('link', { name: path }));
const focused = () => document.activeElement?.textContent;

test('another page takes the focus to its heading; the first one and another query leave it alone', async () => {
  open();
  expect([document.title, document.activeElement]).toEqual(['Home · Tallowmere', document.body]);
  await go('/home?tab=2');
  expect(focused()).toBe('/home?tab=2');
  await go('/search');
  expect([document.title, document.activeElement?.tagName]).toEqual(['Search · Tallowmere', 'INPUT']);
  await go('/home');
  expect(focused()).toBe('What needs you');
});

test('a page that has to load gets the focus when it stands, unless the person has moved on', async () => {
  open();
  await go('/days');
  expect([document.title, focused()]).toEqual(['Tallowmere', '/days']);
  finishLoading();
  await waitFor(() => expect([document.title, focused()]).toEqual(['Days · Tallowmere', 'Days']));

  await go('/home');
  await go('/days');
  await userEvent.click(screen.getByRole('button'));
  finishLoading();
  await waitFor(() => expect(document.title).toBe('Days · Tallowmere'));
  expect(focused()).toBe('Timer');
});
