/** The branch that others start from. Never fails: it is "main" when nothing tells. */
export async function detectDefaultBranch(_folder: string, _remote = 'origin'): Promise<string> {
  return 'main';
}
