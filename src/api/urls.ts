// The build inlines environment variables, and only where each name is written out in full: no
// destructuring.
export const config = {
  baseURLAPIV1: process.env.EXPO_PUBLIC_KX_API_V1!,
  baseURLAPIV2: process.env.EXPO_PUBLIC_KX_API_V2!,
  socketUrl: process.env.EXPO_PUBLIC_KX_SOCKET!,
  /** Encrypts the district in the URL of the live updates. */
  wlsecretKey: process.env.EXPO_PUBLIC_KX_WISHLIST_KEY!,
  /** Decrypts the service's responses. */
  answerKey: process.env.EXPO_PUBLIC_KX_ANSWER_KEY!,
  /** The number that workers call about their accounts, as it is shown. */
  supportPhone: process.env.EXPO_PUBLIC_KX_SUPPORT_PHONE!,
};

const v1 = (path: string) => config.baseURLAPIV1 + path;
const v2 = (path: string) => config.baseURLAPIV2 + path;

/**
 * Every endpoint of the KX service. The client fills the `:name` segments, which are
 * case-sensitive. The HTTP method is noted beside keys that are easily confused.
 */
export const URLS = {
  // Sign-in, registration and device
  loginURL: v1('/auth/signin'),
  forgotPasswordSendCode: v1('/auth/send-verification-code'),
  forgotPasswordVerifyCode: v1('/auth/verify-reset-password'),
  newUserSendOtpEmail: v1('/auth/verification/email/send-code'),
  newUserSendOtpPhone: v1('/auth/verification/mobile/send-code'),
  newUserDetails: v1('/auth/new-user-details'),
  registerNewUser: v1('/auth/register-user'),
  sessionFcMembers: v1('/auth/session-fc-members'),
  refreshTokenURL: v1('/auth/refresh_token'),
  sendLocation: v1('/auth/user-loc'),
  saveFcmToken: v1('/notification/saveFcmToken'),

  // Profile, start-up data and contact verification
  fetchProfileURL: v1('/profile'), // GET
  saveChangesProfileURL: v1('/profile'), // PATCH
  cataLogueURL: v1('/reports/statuses'),
  RefreshDateURL: v1('/reports/refresh-date'),
  fetchAttributes: v1('/address/attribute'),
  sendOTPmobileNumber: v1('/user/verification/mobile/send-code'),
  verifyOTPmobileNumber: v1('/user/verification/mobile/verify-code'),
  sendEmailAPI: v1('/user/verification/email/send-code'),
  verifyEmailOTP: v1('/user/verification/email/verify-code'),

  // Places, people and texts for pickers
  getStatesURL: v1('/print/states'),
  getDistrictsURL: v1('/print/districts/:stateName'),
  pincodeURL: v1('/common/print/pincodes/:state/:dist'),
  getPincodeExtraDetails: v1('/common/pincodes/:pincode'),
  getPincodeModifiedDetails: v2('/common/pincodes/:pincode'),
  fetchForeignState: v1('/foreign/states'),
  fetchForeignDistrict: v1('/foreign/districts'),
  fetchForeignPostalDetails: v1('/foreign/postal/details'),
  getRitwickURL: v1('/ritwiks/:searchString'),
  getRitwickModifiedURL: v2('/ritwiks/:searchString'),
  WorkerListURL: v1('/workers/:searchWK'),
  fetchfwURL: v1('/members/fw-names'),
  fetchDAURL: v1('/members/da-names'),
  surnameTypingURL: v1('/member/surnames'),
  FetchLanguagesURL: v1('/common/language-codes'),
  FetchDescriptionByLanURL: v1('/common/worker-cert/content'),

  // Member search and update
  globalSearchURL: v1('/search/members/global/withsearchkey/:searchString/:pageNo/:pageSize'),
  devoteeDetailsURL: v1('/globalSearch/:memKey'),
  keywordSearchURL: v1('/search/members/global/withcriteria'),
  nameSearchURL: v1('/searchMembers'),
  memSearchURL: v2('/membersSearch'),
  searchSpecificMember: v1('/specificMember/:memberKey'),
  areYouUpdatedURL: v1('/members/family-members-updated'),
  verifyFCUpdate: v1('/verifyMembers/:fc'),
  uploadIdentity: v1('/upload/member/doc'),
  updateIdentity: v1('/member/doc/update'),
  submitUpdateData: v1('/members/:memberCode'),
  viewActiveMobileNumber: v1('/members/access-contact-number'),
  getInActiveMember: v1('/update/member/memstatus/:memKey'),

  // Oblate register, KX and SP entries
  getOblateDataList: v1('/ritwiks/me/oblates'),
  getOblateCount: v1('/ritwiks/me/oblatecounts'),
  getDateRangeOblet: v1('/ritwiks/me/activity'),
  addOblateOnline: v1('/add/new/oblate/online'),
  addOblateOffline: v1('/add/new/oblate/offline'),
  fetchDraftOblate: v1('/oblate/offline/draft/list'),
  updateOblate: v1('/oblate/update/offline/data/:serialNumber'),
  MEM_PHIL_DETAILS: v1('/member/details/kx-phil'),
  addSpOnline: v1('/add/new/sp/online'),
  addSpOffline: v1('/add/new/sp/offline'),

  // Members not found
  fetchKXNFList: v1('/kxnf/member-not-found'),
  fetchMyAndOthersKXNFList: v1('/kxnf/fetch-:fetchType-kxnf-list'),
  kxnfStatusMemCheckURL: v1('/kxnf-status/:FCMemcode'),
  foundByOtherFWKXNFURL: v1('/kxnf-fw-updatedby'),
  rejectKXNFItemURL: v1('/reporter-feedback'),
  fetchAllUsersKXNFList: v1('/kxnf/fetchOtherUsers'),
  KXNFStatusFetchURL: v1('/kxnf/nf-status'),

  // Review
  reviewUpdatedCountURL: v1('/reviews-pending'),
  reviewMergeFCCountURL: v1('/merge-fc-reviews-pending'),
  reviewUpdatedDataURL: v1('/members/updated'), // GET
  FetchBySLreviewUpdatedDataURL: v1('/members/updated-details/:serialNo'),
  ReviewUpdatedDataURL: v1('/members/updated/:memCode'), // PATCH
  SUChekURL: v1('/skipped-members'),
  SUResetURL: v1('/members/reset/:memKey'),
  FetchUpdateHistoryURL: v1('/trail'),
  reviewMergedFCDataURL: v1('/members/merged-family-codes/:memKey'),
  FetchMergedFCReviewDataURL: v1('/members/merged-family-codes-review'),
  reviewMergeFCcodeURL: v1('/members/merge-family-code/:memKey'), // PATCH
  checkFCDetails: v1('/check/fc/details'),
  mergeMemkeyCount: v1('/member/memKey/merge-review-pending-count'),
  mergeMemkeyList: v1('/member/memKey/merge-review-pending-list'),
  mergeMemkeyDetails: v1('/member/memKey/merge-review-details'),
  mergeMemkeyReview: v1('/member/memKey/merge-review'),

  // Phil records
  namesAllURL: v1('/members/phil-data'),
  fetchNamesToUpdatefwURL: v1('/members/fw-names-assign'),
  findAssignedDataURL: v1('/members/assign-data'),
  saveChangePhildata: v1('/phil-op/phil-not-updated/:memCode'),
  pickingsURL: v1('/phil-op/user-pickings/:memcode'),
  userUnTrackableURL: v1('/phil-op/phil-untrackable-data'),
  nonInitiatedAndOCountryURL: v1('/phil-op/not-initiated/:memberCode'),
  dataMigrateURL: v1('/phil-op/migrate'),
  dataNotFoundURL: v1('/phil-op/not-trackable/:memberCode'),
  addAndFetchFavouriteURL: v1('/phil/favourites'),
  deleteFavouriteURL: v1('/phil/favourites/:memberCode'),
  requestedWishlistURL: v1('/requested-wishlists'),
  viewAssignWishlistURL: v1('/wishlists'),
  Phase2WishlistURL: v1('/phil/wishlists/:userId'),
  viewWishlistItemURL: v1('/wishlists/:id/members'),
  deleteWishlistItemURL: v1('/wishlists/:id/members/:memberCode'),
  transferWishlistURL: v1('/transfer-wishlist'),
  rejectWishlistURL: v1('/reject-wishlist/:wishListID'),
  acceptWishlistURL: v1('/accept-wishlist/:wishListID'),
  deleteAndeditWishlistURL: v1('/wishlists/:wishListID'),
  fetchPhilWishlistsItems: v1('/phil/wishlistItems'),
  fetchPhilUserwishlists: v1('/phil/user-wishlists'),

  // Stagnant data, global wishlists and visits
  printAndMonitorCountURL: v1('/stateWise-count'),
  PrintMonitorPincodeCountURL: v1('/reports/superadminAggregate'),
  PrintMembersDataURL: v1('/fetchStagnantData'),
  checkStagnantStatus: v1('/checkStagnantStatus'),
  AddToFavouritesURL: v1('/favourites/me/members'),
  viewWishlistURL: v1('/fetchWishlists'),
  createStagWishlistURL: v1('/createWishlist'),
  editStagWishlistURL: v1('/updateWishlistName'),
  deleteStagWishlistURL: v1('/deleteWishlist'),
  pinUnpinWishlist: v1('/pinUnpin/wishlist'),
  showStagWishlistItemsURL: v1('/fetchWishlistItems'),
  addItemToStagWishlistURL: v1('/addToWishlist'),
  deleteStagWishlistItemURL: v1('/deleteWishlistItem'),
  fetchContributersOfWishlist: v1('/fetchContributersOfWishlist'),
  fetchAllWishlistUsers: v1('/fetchAllWishlistUsers'),
  getDefaulterContact: v1('/wishlist/defaulter-member-contact'),
  getVisitContact: v1('/wishlist/visit-member-contact'),
  fetchCategories: v1('/fetchCategories'),
  addVisitData: v1('/addVisitData'),
  updateVisitData: v1('/updateVisitData'),
  fetchVisitData: v1('/fetchVisitData'),
  fetchVisitHistory: v1('/fetchVisitHistory'),
  fetchVistedUsers: v1('/fetchVistedUsers'),

  // Defaulters and reach
  defaulterListURL: v1('/touchlists/details/:pageNo'),
  addToReach: v1('/touchlist/new'),
  viewMobileNumber: v1('/members/member-contact'),
  defaulterWishlist: v1('/touchlists/wishlist'),
  addItemToDefaluterWishlist: v1('/touchlists/wishlist-data'),
  addTofavouritesInReach: v1('/touchlists/favourites'),
  deleteFROMfavouritesInReach: v1('/touchlists/favourites/:memKey'),
  DefaulterAddINFOtURL: v1('/defaulter/add-info/:MemKey'),
  DefaulterUpdateINFOtURL: v1('/defaulter/update-info/:MemKey/:Id'),
  DefaulterFetchINFOURL: v1('/defaulter/get-infos/:MemKey'),

  // Merges
  checkMergeEligibility: v1('/members/merge-family-code/:memKey'), // GET
  checkFcMergeThroughSlReq: v1('/members/merge-family-code/:memKey'), // GET
  submitMergeFC: v1('/members/merge-family-code/:memKey'), // POST
  getPhilDataforFCMerge: v1('/philFamilyMembers/:familyCode'),
  checkSlMergeReq: v1('/member/sl/merge/check'),
  checkFcMergeReq: v1('/member/fc/merge/check'),
  mergeSlAndFcReq: v1('/member/sl/FC/merge/request'),
  getFCMergeHistory: v1('/merge-fc-details'),

  // Work history and report details
  getFWWorkHistory: v1('/history/me'),
  getFWWorkerRejectedHistory: v1('/members/update_history'),
  getDistrictAndFinalReviewURL: v1('/members/:type-review-history'),
  getOblateHistoryCount: v1('/reports/oblate/count'),
  getOblateHistory: v1('/reports/oblate/list'),
  getSpHistoryCount: v1('/reports/sp/count'),
  getSpHistory: v1('/reports/sp/list'),
  rejectionsReportDetails: v1('/members/fetchRejectedDetailsData'),
  fetchReachDetails: v1('/fetchReachData'),
  fetchPrintMembers: v1('/print/members'),
  fetchDefDynamictDetails: v1('/details/defaulter/dynamics'),

  // Statistics and reports
  getAllReportsUptoDistrictsURL: v2('/stateWise-count'),
  getAllreportsPincodewiseURL: v1('/reports/superadminAggregate'),
  getMyStatsURL: v1('/reports/fwUpdateStats'),
  UsereffortsLeaderBoardURL: v1('/reports/leaderBoard/details'),
  reachReportURL: v1('/reports/reach'),
  REACH_REPORT_20: v1('/report/reach'),
  search_JK_ADJ_URL: v1('/members/worker-list'),
  stagwishlistRepo: v1('/reports/fetchStagnantReport'),
  FetchWokersOblationReportURL: v1('/ritwiks/oblate-statistics'),
  userRejectionsReport: v1('/reports/fetchRejectedReport'),
  visitReport: v1('/reports/visit'),
  ritwikReport: v1('/member/worker/ritwik/report'),
  activityReport: v1('/reports/user/activity'),
  accessibleRoles: v1('/reports/accessible/roles'),
  reportIVdeposit: v1('/reports/IVDeposit'),
  defaulterDynamicsReport: v1('/report/defaulter/dynamics'),
  phase1ReportUrl: v1('/reports/phil-data/area-wise'),
  phase2ReportUrl: v1('/reports/phil-wishlist-report/user-wise'),

  // Users, roles and contacts
  pointOfContact: v1('/members/poc'),
  fetchUsersList: v1('/users'),
  fetchUsersDetals: v1('/users/:userId'),
  saveManageUserRequest: v1('/users/:id'),
  fetchUsersManageLevels: v1('/userManageLevels'),
  fetchuserRoleLocation: v1('/userRoleLocation'),
  removeUsersExistingRole: v1('/removeExistingRole/:userId'),
  addToNewRole: v1('/addNewRole/:userId'),
  fetchUserRolePermission: v1('/userRolePermission'),
  permissionActiveAndInactive: v1('/usersNew/:permissionId'),
  workerRoles: v1('/workerRoles'),
  resetUserVerification: v1('/resetUserVerification/:resetId'),
  getViewsURL: v1('/viewsList'),
  getPermissionsURL: v1('/permissionsList'),

  // Member services and accounts
  ritwikiBalance: v1('/member/ritwiki/balance'),
  parivrityBalance: v1('/member/prvrt/balance'),
  ritwikiReviousReq: v1('/member/ritwiki/prevRequests'),
  parivrityReviousReq: v1('/member/prvrt/prevRequests'),
  ritwikWithdraw: v1('/member/ritwiki/withdraw'),
  parivrityWithdraw: v1('/member/prvrt/withdraw'),
  workerBankDetails: v1('/member/worker/bank/details'),
  getMemberPhlData: v1('/members/phlData'),
  submitMemberPhlData: v1('/members/update/phlData'),
  fetchRAZI: v1('/members/contact/fc/details'),
  getRAZIContactNumber: v1('/members/contact'),
  fetchPanjaInfo: v1('/member/worker/panja/info'),
  fetchPanjaRenewalInfo: v1('/member/worker/renewal/info'),
  fetchSettlementStats: v1('/phil/settlement/stats'),
  fetchSettlementRecords: v1('/phil/settlement/unsettled-records'),
  fetchBankAccounts: v1('/phil/settlement/bank-accounts'),
  uploadSettlementDoc: v1('/phil/settlement/upload-files'),
  estSettlement: v1('/eshtablishment/unsettled'),
  estWorkers: v1('/eshtablishment/workers'),
  fetchBillDetails: v1('/eshtablishment/bills'),
  fetchAdvanceDetails: v1('/eshtablishment/advance'),
  fetchEstSettlementStats: v1('/eshtablishment/settlement/stats'),
};
