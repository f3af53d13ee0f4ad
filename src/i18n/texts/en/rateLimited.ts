export const rateLimited = 'Too many attempts. Please wait a moment and try again.' as const;
