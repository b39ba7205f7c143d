import type { ProjectVault } from '#core/records/vault.ts';

/** The vaults of the company's own projects, one for each. */
export function companyVaults(vaults: readonly ProjectVault[]): readonly ProjectVault[] {
  const firsts = new Map<string, ProjectVault>();
  for (const vault of vaults) {
    const id = String(vault.project_id);
    if (!firsts.has(id)) firsts.set(id, vault);
  }
  return [...firsts.values()].filter((vault) => vault.is_owned_by_my_company);
}
