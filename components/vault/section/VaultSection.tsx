import { memo } from 'react';
import type { VaultSectionProps } from '#components/files/viewer/viewerDock.ts';
import { roleOf } from '#core/session/role.ts';
import { useSelect } from '#core/store/useAppContext.ts';
import { ResourceVaultPanel } from '../panel/ResourceVaultPanel.tsx';
import { MemberVaultSection } from './MemberVaultSection.tsx';
import { VaultFrame } from './VaultFrame.tsx';

/** Along the lower edge of the viewer: what a project's vault holds for the file, link or note on show. */
export default memo(function VaultSection(props: VaultSectionProps) {
  const isGuest = useSelect('userData', roleOf) === 'guest_user';
  if (!isGuest) return <MemberVaultSection {...props} />;
  const { projectId, id, type } = props;
  return (
    <VaultFrame {...props}>
      <ResourceVaultPanel
        resource={{ id, resource_type: type }}
        projectId={projectId}
        vaultKey={undefined}
        onRefused={() => {}}
      />
    </VaultFrame>
  );
});
