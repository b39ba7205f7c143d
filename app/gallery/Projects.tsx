import { ProjectBadge } from '#components/projects/ProjectBadge.tsx';
import { ProjectMenuItem } from '#components/projects/ProjectMenuItem.tsx';
import { projects } from './sample.ts';
import { Specimen } from './Specimen.tsx';

const [trails, campaign, shop, , booking, , website] = projects;

export default function Projects() {
  return (
    <>
      <Specimen label="Badges: sizes, without acronym or client, as a button, with the name">
        {(['xs', 'sm', 'md', 'lg'] as const).map((size) => (
          <ProjectBadge key={size} project={trails} size={size} />
        ))}
        <ProjectBadge project={{ name: 'Studio Website' }} />
        <ProjectBadge project={shop} onClick={() => {}} />
        <ProjectBadge project={campaign} size="md" showName />
        <div className="w-44">
          <ProjectBadge project={booking} showName nameClassName="font-medium" />
        </div>
      </Specimen>
      <Specimen label="Rows: focused, with the client, long" className="tlm-menu w-72">
        <ProjectMenuItem project={trails} focused />
        <ProjectMenuItem project={shop} showClient onClick={() => {}} />
        <ProjectMenuItem project={booking} showClient />
        <ProjectMenuItem project={website} showClient />
      </Specimen>
    </>
  );
}
