export { useCalendar } from '#ui/forms/useCalendar.ts';
