/** Classes of a dialog that takes the whole of a narrow window, with 16 pixels at its edges. */
export const FULL_ON_PHONES =
  'max-md:h-dvh max-md:max-h-none max-md:w-full max-md:max-w-none max-md:rounded-none max-md:[&>form>.tlm-notice]:mx-4 max-md:[&_.tlm-dialog-body]:flex-1 max-md:[&_.tlm-dialog-body]:content-start max-md:[&_.tlm-dialog-body]:px-4 max-md:[&_.tlm-dialog-foot]:px-4 max-md:[&_.tlm-dialog-head]:pl-4';
