export default function CrashLogPage() {
  return null;
}
