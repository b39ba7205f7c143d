import type { ComponentProps, ReactNode } from 'react';
import { HeaderPanel, type PanelProps } from './HeaderPanel.tsx';
import { UserMenuEntries } from './UserMenuEntries.tsx';

interface AccountPanelProps extends PanelProps, Omit<ComponentProps<typeof UserMenuEntries>, 'onClose'> {
  readonly name: string;
  readonly avatar: ReactNode;
}

export function AccountPanel({ isOpen, trigger, name, avatar, ...entries }: AccountPanelProps) {
  const { user, onClose } = entries;
  return (
    <HeaderPanel isOpen={isOpen} trigger={trigger} onClose={onClose} placement="bottom-end" className="min-w-[280px]">
      <header className="flex items-center gap-3 px-2.5 pt-2 pb-3">
        {avatar}
        <p className="min-w-0">
          <strong className="block truncate font-semibold">{name}</strong>
          <span className="block truncate text-12 text-ink-3">{user.email || user.companyUser?.email}</span>
        </p>
      </header>
      <UserMenuEntries {...entries} />
    </HeaderPanel>
  );
}
