import { expect, test } from 'vitest';
import { chooseFiles, filesOn, withAction } from './changedFiles.ts';

test('only the person sets a new file with secrets to Commit, and it stays there when the files are read again', () => {
  const read = (...files: readonly [status: string, path: string][]) => {
    const changed = files.map(([status, path]) => ({ status, path }));
    const repo = { name: 'site', path: '/site', hasChanges: true, fileCount: changed.length, files: changed };
    return { repos: [repo], unread: [], branches: { site: 'main' } };
  };
  const first = read(['?', '.env'], ['?', 'keys/public.pem'], ['A', 'staged.pem'], ['M', 'known.pem'], ['?', 'map.ts']);
  const committed = (chosen: ReturnType<typeof chooseFiles>) => filesOn(chosen, 'commit').map(({ path }) => path);
  const chosen = chooseFiles(['site'], first);
  expect(committed(chosen)).toEqual(['staged.pem', 'known.pem', 'map.ts']);
  const changed = withAction(chosen, { repo: 'site', path: 'keys/public.pem' }, 'commit');
  const again = read(['?', '.env'], ['?', '.env.local'], ['?', 'keys/public.pem'], ['?', 'new.ts']);
  expect(committed(chooseFiles(['site'], again, changed))).toEqual(['keys/public.pem', 'new.ts']);
});
