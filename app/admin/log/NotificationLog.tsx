export function NotificationLog() {
  return null;
}
