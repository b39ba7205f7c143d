import { checkoutAnswers } from '#desktop/host/git/checkout/checkout.ts';
import type { TestRepository } from './testRepository.ts';

/** Asks for a branch in all repositories, and answers the first one's result. */
export async function checkoutIn(
  { settings }: TestRepository,
  branch: string,
  way: 'git-checkout-branch' | 'git-force-checkout' = 'git-checkout-branch',
) {
  const { results } = await checkoutAnswers(settings)[way](branch, null);
  return results[0]!;
}

export function current({ git }: TestRepository): string {
  return git('status', '--short', '--branch');
}
