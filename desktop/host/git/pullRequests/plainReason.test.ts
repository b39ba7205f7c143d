import { expect, test } from 'vitest';
import { plainReason } from './plainReason.ts';

test.each([
  ["fatal: unable to access 'https://github.com/tallow/shop.git/': Could not resolve host: github.com", 'answer'],
  [
    'ssh: Could not resolve hostname github.com: Name or service not known\nfatal: Could not read from remote',
    'answer',
  ],
  ["fatal: unable to access 'https://github.com/a/b/': Failed to connect to github.com port 443: Timed out", 'answer'],
  ['ssh: connect to host github.com port 22: Operation timed out', 'answer'], // on a Mac
  ["fatal: unable to access 'https://github.com/a/b/': Recv failure: Connection was reset", 'answer'], // on Windows
  ['Post "https://api.github.com/graphql": net/http: TLS handshake timeout', 'answer'], // of gh
  ['git push did not answer within 600 s', 'answer'],
  ['git@github.com: Permission denied (publickey).\nfatal: Could not read from remote repository.', 'no access'],
  ["fatal: could not read Username for 'https://github.com': terminal prompts disabled", 'no access'],
  ['remote: Permission to tallow/shop.git denied to ada.\nThe requested URL returned error: 403', 'no access'],
  ['!\trefs/heads/a:refs/heads/a\t[rejected] (fetch first)\nerror: failed to push some refs', 'Pull them first.'],
  [
    '!\trefs/heads/a:refs/heads/a\t[remote rejected] (protected branch hook declined)\nDone',
    /: protected branch hook declined$/,
  ],
  [
    'The following submodule paths contain changes that can\nnot be found on any remote:\n  lib\n  my maps\n\nPlease try',
    /Push these submodules first: lib, my maps\.$/,
  ],
  ['The tests fail', /^The tests fail$/],
])('%j is told as "%s"', (text, reason) => {
  expect(plainReason(text)).toMatch(reason);
});
