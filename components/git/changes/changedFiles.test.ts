/*
 * Feeds hand-made readings of a single repository, `site`, through `chooseFiles` and checks which
 * paths come out set to Commit. An earlier choice goes back in as the third argument, so the tests
 * cover both the defaults and what survives a second reading.
 */
import { expect, test } from 'vitest';
import { chooseFiles, filesOn, secretsFirst, withAction } from './changedFiles.ts';

const read = (branch: string, ...files: readonly (readonly [status: string, path: string])[]) => {
  const changed = files.map(([status, path]) => ({ status, path }));
  const repo = { name: 'site', path: '/site', hasChanges: true, fileCount: changed.length, files: changed };
  return { repos: [repo], unread: [], branches: { site: branch } };
};
const committed = (chosen: ReturnType<typeof chooseFiles>) => filesOn(chosen, 'commit').map(({ path }) => path);

test('only the person sets a new file with secrets to Commit, and it stays there when the files are read again', () => {
  const first = read(
    'main',
    ['?', '.env'],
    ['?', 'keys/public.pem'],
    ['A', 'staged.pem'],
    ['M', 'known.pem'],
    ['?', 'map.ts'],
  );
  const chosen = chooseFiles(['site'], first);
  expect(committed(chosen)).toEqual(['staged.pem', 'known.pem', 'map.ts']);
  const changed = withAction(chosen, { repo: 'site', path: 'keys/public.pem' }, 'commit');
  const again = read('main', ['?', '.env'], ['?', '.env.local'], ['?', 'keys/public.pem'], ['?', 'new.ts']);
  // `.env` keeps its Ignore, `.env.local` gets Ignore as a new secret, and the three files missing
  // from the second reading drop out, whatever was chosen for them.
  expect(committed(chooseFiles(['site'], again, changed))).toEqual(['keys/public.pem', 'new.ts']);
});

test('nothing is committed outside of a branch, and everything is once there is one', () => {
  const files = [
    ['M', 'map.ts'],
    ['?', 'new.ts'],
  ] as const;
  const detached = chooseFiles(['site'], read('unknown', ...files));
  expect(committed(detached)).toEqual([]);
  // `detached` has Ignore on both files. It must not count as a choice, or they would stay ignored
  // on `main`.
  expect(committed(chooseFiles(['site'], read('main', ...files), detached))).toEqual(['map.ts', 'new.ts']);
});

test('a list that may be cut names new secrets first', () => {
  const { repos } = read('main', ['M', 'known.pem'], ['?', 'a.ts'], ['?', '.env']);
  // `known.pem` is tracked, so it ranks equal to `a.ts`, and the stable sort keeps their order.
  expect(secretsFirst(repos[0]!.files).map(({ path }) => path)).toEqual(['.env', 'known.pem', 'a.ts']);
});
