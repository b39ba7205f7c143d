import { ToastContainer } from 'react-toastify/unstyled';

/** Where toasts appear; each page has one. The "unstyled" build adds no style element, which the page would refuse. */
export function ToastArea() {
  return <ToastContainer />;
}
