/**
 * The hosts of the services, also with a name before them (`ssh.github.com`), and as people's SSH settings call the host
 * of a second account (`github.com-work`).
 */
const BITBUCKET = /(^|\.)bitbucket\.org(-[^.]+)?$/i;
const GITHUB = /(^|\.)github\.com(-[^.]+)?$/i;

/** The forms of an address that name a host: https://git-scm.com/docs/git-clone#_git_urls */
const URL_FORM = /^[a-z][a-z\d+.-]*:\/\/(?:[^/]*@)?([^/:]+)(?::\d+)?\/(.*)$/i;
const SSH_FORM = /^(?:[^/:]*@)?([^/:]+):(.*)$/;

/** The service that a remote's address belongs to, if we know it. */
export function serviceAt(address: string): 'bitbucket' | 'github' | undefined {
  const { host } = split(address);
  if (BITBUCKET.test(host)) return 'bitbucket';
  return GITHUB.test(host) ? 'github' : undefined;
}

/** The page on which a branch's pull request can be opened at Bitbucket, if the address tells the repository. */
export function bitbucketPage(address: string, branch: string): string | undefined {
  const [, workspace, repository] = /^\/*([\w.-]+)\/([\w.-]+?)(?:\.git)?\/*$/.exec(split(address).path) ?? [];
  if (!workspace) return undefined;
  const source = encodeURIComponent(branch).replaceAll('%2F', '/'); // a query may hold it, and people read it
  return `https://bitbucket.org/${workspace}/${repository}/pull-requests/new?source=${source}`;
}

function split(address: string): { host: string; path: string } {
  const [, host = '', path = ''] = URL_FORM.exec(address) ?? SSH_FORM.exec(address) ?? [];
  return { host, path };
}
