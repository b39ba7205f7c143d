const ADDRESS = /^https?:\/\/[^/]+\/(.+?)\/pull\/(\d+)/;

/** A pull request as people name it, "shop/site #4", from its address. */
export function namePullRequest(address: string): string {
  const [, repository, number] = ADDRESS.exec(address) ?? [];
  return repository ? `${repository} #${number}` : address;
}
