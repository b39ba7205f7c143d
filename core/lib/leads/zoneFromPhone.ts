/** North American area codes by the time zone of most people there. */
const AREA_CODES: Readonly<Record<string, string>> = {
  'America/New_York':
    '201 202 203 207 212 215 216 223 229 239 240 267 272 276 301 302 304 305 313 315 317 321 330 336 347 351 352 380 386 401 404 407 410 412 413 419 434 440 443 445 470 475 478 484 502 508 513 516 517 518 561 567 570 571 585 586 603 607 610 614 616 617 631 646 678 689 704 706 716 717 718 724 727 732 734 740 743 754 757 762 770 772 774 781 786 802 803 804 810 813 814 826 828 843 845 850 856 857 859 860 862 863 864 865 878 904 908 912 914 917 919 929 937 941 947 954 959 980 984',
  'America/Chicago':
    '205 210 214 217 218 219 224 225 228 251 254 256 262 270 281 309 312 314 316 318 319 320 334 337 361 402 405 409 414 417 430 432 469 479 501 504 507 512 515 563 573 580 601 608 612 615 618 620 630 636 641 651 660 662 682 701 708 713 715 731 763 769 773 785 816 817 830 832 847 870 901 903 913 920 931 936 940 952 956 972 979 985',
  'America/Denver': '208 303 307 406 435 505 575 719 720 801 970',
  'America/Phoenix': '480 520 602 623 928',
  'America/Los_Angeles':
    '206 209 213 253 279 310 323 341 360 408 415 425 442 458 503 509 510 530 541 559 562 619 626 650 657 661 669 702 707 714 725 747 760 775 805 818 831 858 909 916 925 949 951 971',
  'America/Anchorage': '907',
  'Pacific/Honolulu': '808',
};

/**
 * Turns the lists around once, when the module loads, so that each call is a single lookup by area
 * code. A code listed under two zones would get the later one, as a Map keeps the last entry for a
 * key.
 */
const ZONES = new Map(
  Object.entries(AREA_CODES).flatMap(([zone, codes]) => codes.split(' ').map((code) => [code, zone] as const)),
);

/** Where somebody probably is, by the area code of a North American number. */
export function zoneFromPhone(phone: string | null | undefined): string | undefined {
  // Ten digits must remain, after a 1 at most. A plus is accepted only before that 1, so "+47 21
  // 25 55 01" is not read as area code 472. An extension adds digits and so gives undefined.
  const number = /^(?:\+?1)?(\d{3})\d{7}$/.exec((phone ?? '').replace(/[^+\d]/g, ''));
  // Ten digits that begin with 1, such as 1212555010, match with 121 as their code, which is not
  // in the map, so they give undefined as well.
  return number ? ZONES.get(number[1]!) : undefined;
}
