import { expect, test } from 'vitest';
import { bitbucketPage, serviceAt } from './pullRequestAddress.ts';

test.each([
  ['git@github.com:tallow/shop.git', 'github'],
  ['https://ada:secret@GitHub.com/tallow/shop', 'github'],
  ['ssh://git@ssh.github.com:443/tallow/shop.git', 'github'],
  ['git@github.com-work:tallow/shop.git', 'github'],
  ['git@bitbucket.org:tallow/github.com.git', 'bitbucket'],
  ['https://git.demo.test/github.com/shop.git', undefined],
  ['https://github.com.demo.test/tallow/shop.git', undefined],
  ['git@notgithub.com:tallow/shop.git', undefined],
  ['/srv/bitbucket.org/shop.git', undefined],
  ['../github.com:shop', undefined],
])('%s is at %s', (address, service) => {
  expect(serviceAt(address)).toBe(service);
});

test.each([
  ['git@bitbucket.org:tallow/shop.git', 'tallow/shop'],
  ['https://ada@bitbucket.org/tallow/shop.demo.test.git', 'tallow/shop.demo.test'],
  ['ssh://git@altssh.bitbucket.org:443/tallow/shop.github.io/', 'tallow/shop.github.io'],
])('the pull request of %s is opened in %s', (address, repository) => {
  expect(bitbucketPage(address, 'fix/#12-you&me')).toBe(
    `https://bitbucket.org/${repository}/pull-requests/new?source=fix/%2312-you%26me`,
  );
});

test('an address that tells no repository has no such page', () => {
  expect(bitbucketPage('git@bitbucket.org:shop.git', 'fix')).toBeUndefined();
});
