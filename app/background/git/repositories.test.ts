import { beforeEach, expect, test } from 'vitest';
import { repositoriesOf } from './repositories.ts';
import { testRepository, type TestRepository } from './testRepository.ts';

let shop: TestRepository;
beforeEach(() => {
  shop = testRepository();
});

test('the repositories of no project are the same for all', () => {
  const site = testRepository('site', shop);
  expect(repositoriesOf(shop.settings, null)).toEqual([
    { name: 'shop', path: shop.folder },
    { name: 'site', path: site.folder },
  ]);
  expect(site.git('status', '--short', '--branch')).toBe('## main...origin/main');
});
