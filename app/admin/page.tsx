import { NotificationLog } from './log/NotificationLog.tsx';
import { StatusSettings } from './statuses/StatusSettings.tsx';

export default function AdminPage() {
  return (
    <>
      <StatusSettings />
      <NotificationLog />
    </>
  );
}
