import type { Module } from '../../../core/module'
import { InvitationsRepository } from '../../invitations/invitationsRepository'
import { LotteriesRepository } from '../../lotteries/lotteriesRepository'
import { VyrMessagesFilesService } from '../../messages/attachments'
import { MessagesRepository } from '../../messages/messagesRepository'
import { PaymentsRepository } from '../../payments/paymentsRepository'
import { PointsRepository } from '../../points/pointsRepository'
import { RefuelingRepository } from '../../refueling/refuelingRepository'
import { RewardsRepository } from '../../rewards/rewardsRepository'
import { StampsRepository } from '../../stamps/stampsRepository'
import { SurveysRepository } from '../../surveys/surveysRepository'
import { TransactionsRepository } from '../../transactions/transactionsRepository'

const repositories = [
  InvitationsRepository,
  LotteriesRepository,
  PaymentsRepository,
  PointsRepository,
  RefuelingRepository,
  RewardsRepository,
  StampsRepository,
  SurveysRepository,
  TransactionsRepository,
  MessagesRepository,
  VyrMessagesFilesService,
]

/** What the brand's partner gateway knows of the members, in place of the platform. */
export const extGatewayModule: Module = {
  name: 'ext/gateway',
  services(services) {
    for (const Repository of repositories) services.lazy<object>(Repository, () => new Repository('gateway'))
  },
}
