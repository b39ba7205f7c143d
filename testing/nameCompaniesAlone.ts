import type { BrowserContext } from 'playwright-core';

/** As servers do that tell no more of somebody's companies than their names. */
export async function nameCompaniesAlone(context: BrowserContext): Promise<void> {
  await context.route('**/api/get_my_companies*', async (route) => {
    const { companies, ...others } = await (await route.fetch()).json();
    const named = companies.map(({ id, name }: { id: number; name: string }) => ({ id, name }));
    await route.fulfill({ json: { ...others, companies: named } });
  });
}
