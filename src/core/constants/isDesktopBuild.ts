/** Whether this build is for a desktop's window. A phone's is the same however wide its window. */
export const isDesktopBuild = import.meta.env?.VITE_DESKTOP === 'true'
