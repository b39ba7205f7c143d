import { sameId } from '#core/lib/sameId.ts';
import type { UserData } from '#core/records/person.ts';
import type { Project } from '#core/records/project.ts';
import { isOwner } from '#core/session/role.ts';

const { compare } = new Intl.Collator();

/** The projects that somebody works in, or runs, in the order of the strip: the company's own first, then by client. */
export function listProjects(projects: readonly Project[], me: UserData | undefined): readonly Project[] {
  const { id, company_id } = me?.companyUser ?? {};
  const isTheirs = ({ users }: Project) => isOwner(me) || users.some((member) => sameId(member.company_user_id, id));
  const isForeign = (project: Project) => Number(!sameId(project.owner_company_id, company_id));
  return projects
    .filter(isTheirs)
    .sort(
      (a, b) =>
        isForeign(a) - isForeign(b) || compare(a.client_name ?? '', b.client_name ?? '') || compare(a.name, b.name),
    );
}
